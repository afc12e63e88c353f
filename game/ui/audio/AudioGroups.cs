namespace Marrowby.UI;

/// <summary>Named sounds that a designer fills: each plays one of its clips.</summary>
[Record]
public class AudioGroupListSO : DataAsset
{
    [Stored] public Dictionary<string, AudioGroup> audioGroups = [];
}

/// <summary>Marks a text that names an audio group; content with a name that no list has is refused.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AudioGroupAttribute : Attribute;
