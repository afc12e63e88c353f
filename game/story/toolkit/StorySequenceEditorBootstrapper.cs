namespace StorySequence;

/// <summary>Marks a scene in which the toolkit's scripts are edited.</summary>
public class StorySequenceEditorBootstrapper : Component;
