namespace Marrowby.UI;

/// <summary>Holds the theme of the loaded content and builds its terms.</summary>
public class ThemeLocalizationService : IThemeLocalizationService
{
    private IAssetDatabaseProvider? _databaseProvider;

    public string? ThemeLocalizationKey { get; private set; }

    public string DynamicName => ManualName(ThemeLocalizationKey);
    public string DynamicGoalDescription => ManualGoalDescription(ThemeLocalizationKey);
    public string DynamicSpriteName => ManualSpriteName(ThemeLocalizationKey);

    public static string ManualName(string? key) => key + ThemeLocalizationKeys.Name;

    public static string ManualGoalDescription(string? key) => key + ThemeLocalizationKeys.GoalDescription;

    public static string ManualSpriteName(string? key) => key + ThemeLocalizationKeys.SpriteName;

    public void Inject(IResolver resolver) => _databaseProvider = resolver.Resolve<IAssetDatabaseProvider>();

    public void Initialize(Action<IService>? onInitialized) { }

    public void Cleanup() => ThemeLocalizationKey = "";

    public void Configure() => ThemeLocalizationKey = _databaseProvider?.CurrentThemeAssetDatabase?.ThemeId;

    public string GetNameFromEntityId(string entityId) => QvTranslation.Get(DynamicName, entityId, [entityId]);

    public void LocalizeGoal(IGoal goal) { }
}
