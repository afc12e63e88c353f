namespace StorySequence;

/// <summary>One way to show a line. The panel keeps one of each and uses it for every frame in that style.</summary>
public interface ITextStyle
{
    SceneObject? RectTransform { get; }

    /// <summary>Speaker and text are terms; the speaker may be empty.</summary>
    void Activate(IStorySequencePanel panel, ITextStyleData data, StorySequenceLocale? locale, string speaker, string text, ITextStyleArgsData textStyleArgsData);

    void Deactivate(IStorySequencePanel panel);
    void InternalUpdateTextStyleDecorater(float deltaSeconds);
}

public interface ITextStyleData
{
    ITextStyle? Instantiate();
}

/// <summary>What a frame tells its style; each style says what the places mean.</summary>
public interface ITextStyleArgsData
{
    float[] TextFloatArgs { get; set; }
    string[] TextStringArgs { get; set; }

    /// <summary>What the frame does not say is 0.</summary>
    float Float(int index) => TextFloatArgs.ElementAtOrDefault(index);

    int Whole(int index) => (int)Float(index);

    string Text(int index) => TextStringArgs.ElementAtOrDefault(index) ?? "";
}

public class TextStyleArgsData(string[] textStringArgs, float[] textFloatArgs) : ITextStyleArgsData
{
    public float[] TextFloatArgs { get; set; } = textFloatArgs;
    public string[] TextStringArgs { get; set; } = textStringArgs;
}

public abstract class TextStyleDataAssetBase(ITextStyleData data) : DataAsset
{
    public abstract string InspectorHelpText { get; }
    public ITextStyleData Data => data;
}

/// <summary>A style that is a copy of a template.</summary>
public abstract class BubbleTextStyleData(Template? prefab) : ITextStyleData
{
    public Template? Prefab => prefab;

    public ITextStyle? Instantiate() => prefab?.Instantiate<ITextStyle>();
}

public abstract class BubbleTextStyleDataAsset(BubbleTextStyleData data) : TextStyleDataAssetBase(data)
{
    public Template? Prefab { get; } = data.Prefab;
}

public class ActorSpeechBubbleTextStyleData(Template? prefab) : BubbleTextStyleData(prefab);

public class ActorSpeechBubbleTextStyleDataAsset(Template? prefab) : BubbleTextStyleDataAsset(new ActorSpeechBubbleTextStyleData(prefab))
{
    public override string InspectorHelpText => "A speech bubble that positions itself relative to an actor in the frame.";
}

public class SpeechBubbleTextStyleData(Template? prefab) : BubbleTextStyleData(prefab);

public class SpeechBubbleTextStyleDataAsset(Template? prefab) : BubbleTextStyleDataAsset(new SpeechBubbleTextStyleData(prefab))
{
    public override string InspectorHelpText => "A speech bubble that hangs on a known point of the panel.";
}

public class DynamicSpeechBubbleTextStyleData(Template? prefab, int preferredWidth) : BubbleTextStyleData(prefab)
{
    /// <summary>Of the text, at most.</summary>
    public int PreferredWidth => preferredWidth;
}

public class DynamicSpeechBubbleTextStyleDataAsset(Template? prefab, int preferredWidth) : BubbleTextStyleDataAsset(new DynamicSpeechBubbleTextStyleData(prefab, preferredWidth))
{
    public override string InspectorHelpText => "A speech bubble that positions and sizes itself relative to an actor in the frame.";
}

public class LocaleChangeSpeechBubbleTextStyleData(Template? prefab) : BubbleTextStyleData(prefab);

public class LocaleChangeSpeechBubbleTextStyleDataAsset(Template? prefab) : BubbleTextStyleDataAsset(new LocaleChangeSpeechBubbleTextStyleData(prefab))
{
    public override string InspectorHelpText => "A speech bubble that changes fonts with the selected locale.";
}

public class CaptionTextStyleData : ITextStyleData
{
    public ITextStyle Instantiate() => new CaptionTextStyle();
}

public class CaptionTextStyleDataAsset() : TextStyleDataAssetBase(new CaptionTextStyleData())
{
    public override string InspectorHelpText => "Shows the text in the panel's caption, with no further settings.";
}

/// <summary>The first text argument is the form of the line, with the speaker as {0} and the text as {1}.</summary>
public class CaptionTextStyle : ITextStyle
{
    public SceneObject? RectTransform => null;

    public void Activate(IStorySequencePanel panel, ITextStyleData data, StorySequenceLocale? locale, string speaker, string text, ITextStyleArgsData textStyleArgsData) =>
        (panel as StorySequencePanel)?.ShowCaption(string.Format(null, textStyleArgsData.Text(0), Texts.Find(speaker) ?? speaker, Texts.Find(text) ?? text));

    public void Deactivate(IStorySequencePanel panel) => (panel as StorySequencePanel)?.HideCaption();

    public void InternalUpdateTextStyleDecorater(float deltaSeconds) { }
}
