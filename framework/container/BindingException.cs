namespace Plovent.IoC;

/// <summary>A fault in a binding or a request for one that is missing. Reported, hardly ever thrown.</summary>
public class BindingException : Exception
{
    public readonly Type? contractType;
    public readonly string? id;

    public BindingException(string message) : base(message) { }

    public BindingException(Type contractType, string message) : this(contractType, null, message) { }

    public BindingException(Type? contractType, string? id, string message) : base(message)
    {
        this.contractType = contractType;
        this.id = id;
    }
}
