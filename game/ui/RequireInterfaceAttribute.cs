namespace Marrowby.Common;

/// <summary>Marks a stored reference that may only lead to something with an interface; anything else reads back as none.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RequireInterfaceAttribute(Type requiredType) : Attribute
{
    public Type RequiredType { get; } = requiredType;
}
