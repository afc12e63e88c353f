namespace Marrowby.UI;

/// <summary>Something that is read with its buttons: a lesson about one of them leaves all of it in the light.</summary>
public class LessonPage : Component;
