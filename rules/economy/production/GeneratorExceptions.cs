/*
 * Defines the errors reported about rooms; InvalidGeneratorSpeedException derives straight from
 * Exception, so code that matches on GeneratorException does not see it.
 */
namespace Plovent.Implementation;

/// <summary>A fault around a room. Reported, not thrown.</summary>
public class GeneratorException : Exception
{
    /// <summary>
    /// Filled only by the constructor that takes an entity; the derived types pass just a message,
    /// so it stays null there.
    /// </summary>
    public readonly IGeneratorEntity? generatorEntity;

    public GeneratorException(string message) : base(message) { }

    public GeneratorException(IGeneratorEntity generatorEntity, string message) : base(message) => this.generatorEntity = generatorEntity;

    public GeneratorException(string message, Exception innerException) : base(message, innerException) { }
}

public class GeneratorNotFoundException(string message) : GeneratorException(message);

public class InvalidGeneratorUnitException(string message) : GeneratorException(message);

public class InvalidGeneratorSpeedException(string message) : Exception(message);
