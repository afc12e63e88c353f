namespace Vessick.DependencyInjection;

/// <summary>Puts the game's sound into the game scene.</summary>
public static class AudioObjects
{
    public static void AddTo(GameScene scene)
    {
        var audio = new SceneObject("Audio", scene.Systems).Add<AudioManager>();
        audio.bgmGroupList = Find<AudioGroupListSO>("Music");
        audio.sfxGroupLists = Find<AudioGroupListSO>("SoundEffects") is { } effects ? [effects] : [];

        var panels = new SceneObject("Panel sounds", scene.Systems).Add<UIPanelAudioManager>();
        panels._data = Find<UIPanelAudioSO>("PanelSounds");
    }

    private static T? Find<T>(string name) where T : DataAsset => GameHost.Current.Part<AssetSystem>().Find($"data:sounds/{name}") as T;
}
