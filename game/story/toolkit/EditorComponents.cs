namespace StorySequence;

/// <summary>Marks a scene in which the toolkit's scripts are edited.</summary>
public class StorySequenceEditorBootstrapper : Component;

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
