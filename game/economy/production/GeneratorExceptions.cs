/*
 * Carries a message about a generator, together with the generator entity where the caller has
 * one; the constructor that takes only a message leaves it null.
 */
using Plovent.Framework;

namespace Plovent.Implementation;

/// <summary>A report about a room, logged and never thrown.</summary>
public class GeneratorException : Exception
{
    public GeneratorException(string message) : base(message) { }

    public GeneratorException(IGeneratorEntity generatorEntity, string message) : base(message) => this.generatorEntity = generatorEntity;

    public IGeneratorEntity? generatorEntity { get; }
}

public class GeneratorNotFoundException(string message) : GeneratorException(message);
