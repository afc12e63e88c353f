using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Makes the mixer audible through the system's default device.</summary>
internal sealed unsafe class SoundDevice : IAudioDevice
{
    private const int Channels = 2;

    private SDL_AudioStream* _stream;
    private GCHandle _self;
    private AudioMixer? _mixer;
    private float[] _samples = new float[4096];

    /// <summary>None where nothing can play: the game is silent then and goes on.</summary>
    public static SoundDevice? TryOpen()
    {
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return new SoundDevice();
        Log.Warning($"No sound: {SDL_GetError()}");
        return null;
    }

    public bool Start(AudioMixer mixer)
    {
        _mixer = mixer;
        _self = GCHandle.Alloc(this);
        return Open();
    }

    /// <summary>A device that is only paused would still be fed with silence.</summary>
    public void SetPaused(bool paused)
    {
        Close();
        if (!paused)
            Open();
    }

    public void Dispose()
    {
        Close();
        if (_self.IsAllocated)
            _self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    private bool Open()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Channels, freq = AudioMixer.SampleRate };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, GCHandle.ToIntPtr(_self));
        if (_stream is not null)
            return SDL_ResumeAudioStreamDevice(_stream);
        Log.Warning($"No sound: {SDL_GetError()}");
        return false;
    }

    /// <summary>Waits for a call to Fill that is under way.</summary>
    private void Close()
    {
        if (_stream is not null)
            SDL_DestroyAudioStream(_stream);
        _stream = null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint self, SDL_AudioStream* stream, int wanted, int total)
    {
        if (wanted > 0 && GCHandle.FromIntPtr(self).Target is SoundDevice device)
            device.Fill(stream, wanted / sizeof(float));
    }

    private void Fill(SDL_AudioStream* stream, int count)
    {
        if (_samples.Length < count)
            _samples = new float[count * 2];
        var samples = _samples.AsSpan(0, count);
        _mixer!.Mix(samples);
        fixed (float* first = samples)
            SDL_PutAudioStreamData(stream, (nint)first, count * sizeof(float));
    }
}
