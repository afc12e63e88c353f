namespace Vessick.DependencyInjection;

/// <summary>Puts the game's sound into a scene. It stays from the first one on; what later scenes bring along gives way to it.</summary>
public static class AudioObjects
{
    public static void AddTo(SceneObject place)
    {
        var audio = place.Add<AudioManager>();
        // About 3.5 dB of room: a fanfare and a click on top of the music stay below what the mixer has to bend.
        audio.bgmLevel = audio.sfxLevel = 0.84f;
        audio.bgmGroupList = Find<AudioGroupListSO>("Music");
        audio.sfxGroupLists = Find<AudioGroupListSO>("SoundEffects") is { } effects ? [effects] : [];
        place.Add<UIPanelAudioManager>()._data = Find<UIPanelAudioSO>("PanelSounds");
    }

    private static T? Find<T>(string name) where T : DataAsset => GameHost.Current.Part<AssetSystem>().Find($"data:sounds/{name}") as T;
}
