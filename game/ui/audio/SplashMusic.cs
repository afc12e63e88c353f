namespace Marrowby.UI;

/// <summary>Begins the loading music with the first picture, so that the first questions are not asked in silence.</summary>
public class SplashMusic : Component
{
    protected override void Started()
    {
        AudioManager.InitSFXVolume();
        AudioManager.InitBGMVolume();
        AudioManager.BGM.Continue(AudioManager.BGMLoadingId);
    }
}
