namespace StorySequence;

/// <summary>A field of each kind, to try an inspector on.</summary>
public class SampleComponent : Component
{
    [Stored] public float myFloat;
    [Stored] public int myInt;
    [Stored] public NestedData myNestedData = new();

    public class NestedData
    {
        [Stored] public string nestedString = "";
    }
}
