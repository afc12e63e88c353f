namespace Plovent.Framework
{
    /// <summary>Says which kinds of assets the ids in a field may name.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public class GuidReferenceAttribute(Type[] types, Type[] excludes) : Attribute
    {
        public GuidReferenceAttribute(params Type[] types) : this(types, []) { }

        public Type[] types { get; } = types;
        public Type[] excludes { get; } = excludes;
    }

    /// <summary>Says as which kind the assets of a class are named by id.</summary>
    [AttributeUsage(AttributeTargets.Class)]
    public class GuidReferenceableAttribute(Type referenceType) : Attribute
    {
        public Type referenceType { get; } = referenceType;
    }
}

namespace Plovent.Implementation
{
    /// <summary>Says that a text is the path of an asset of some kind.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public class AssetToPathAttribute(Type type) : Attribute
    {
        public AssetToPathAttribute() : this(typeof(object)) { }

        public Type type { get; } = type;
    }
}

namespace Harrowdell.Validation
{
    [AttributeUsage(AttributeTargets.Field)]
    public class ActiveAttribute(bool active) : Attribute
    {
        public bool Active { get; } = active;
    }

    /// <summary>The field must not be empty.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public class NonEmptyAttribute : Attribute;

    [AttributeUsage(AttributeTargets.Field)]
    public class RequiredLengthAttribute(uint minLength, uint maxLength) : Attribute
    {
        public RequiredLengthAttribute(uint minLength) : this(minLength, minLength) { }

        public uint MinLength { get; } = minLength;
        public uint MaxLength { get; } = maxLength;
    }
}
