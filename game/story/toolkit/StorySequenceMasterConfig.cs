/*
 * Bundles the camera, player and panel templates for a story and turns its language codes into
 * locale objects when they are first asked for.
 */
namespace StorySequence;

/// <summary>The templates that a story is played with, and the languages that it speaks.</summary>
public class StorySequenceMasterConfig<TPlayer> : DataAsset where TPlayer : Component
{
    private StorySequenceLocale[]? _supportedLocaleObjects;

    public Camera? StorySequenceCamera { get; init; }
    public TPlayer? StorySequencePlayer { get; set; }
    public StorySequencePanel? StorySequencePanel { get; set; }
    public string[] SupportedLocaleCodes { get; init; } = [StorySequenceMasterConfig.DEFAULT_LOCALE.Code!];
    /// <summary>
    /// Converted on the first read and kept, so later reads return the same array; a code that is
    /// changed in SupportedLocaleCodes after that does not show up here.
    /// </summary>
    public StorySequenceLocale[] SupportedLocales => _supportedLocaleObjects ??= Array.ConvertAll(SupportedLocaleCodes, code => new StorySequenceLocale(code));
    public bool IsValid => StorySequenceCamera is not null && StorySequencePlayer is not null && StorySequencePanel is not null;
}

public class StorySequenceMasterConfig : StorySequenceMasterConfig<StorySequencePlayer>
{
    public static readonly StorySequenceLocale DEFAULT_LOCALE = new("en");
}
