using System.Diagnostics.CodeAnalysis;

namespace Vessick.BattleSystem.Simulation;

/// <summary>Loads a battle's background and fighters before its scene opens, and releases them when it has closed.</summary>
public interface IBattleContextDatabase
{
    /// <summary>Ends when everything has loaded; the progress goes from 0 to 1.</summary>
    Task LoadAssets(IBattleData battleData, Action<float>? onProgress = null);

    void UnloadAssets();

    /// <summary>False when the fighter has no object; a reference that is not loaded yet was not asked for beforehand.</summary>
    bool TryGetBattleFighterObject(string id, [NotNullWhen(true)] out AssetReference<Template>? fighterObject);

    bool TryGetBattleBackground(string id, [NotNullWhen(true)] out AssetReference<Sprite>? background);
}

/// <summary>The pictures of the battle tags.</summary>
public interface ITagDatabase
{
    Sprite? GetTagIcon(int tagId, TagType tagType);
}
