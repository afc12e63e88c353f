using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Makes the mixer audible through the system's default device.</summary>
internal sealed unsafe class SoundDevice : IAudioDevice
{
    private const int Channels = 2;

    private readonly GCHandle _self;
    private SDL_AudioStream* _stream;
    private AudioMixer? _mixer;
    private float[] _samples = new float[4096];
    private bool _isSilent;

    public SoundDevice() => _self = GCHandle.Alloc(this);

    /// <summary>The last device that went away can still be opened, and takes samples that nobody hears.</summary>
    public bool IsLost
    {
        get
        {
            int count;
            SDL_free(SDL_GetAudioPlaybackDevices(&count));
            return count == 0;
        }
    }

    public bool Open(AudioMixer mixer)
    {
        _mixer = mixer;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Channels, freq = AudioMixer.SampleRate };
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0 || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, GCHandle.ToIntPtr(_self));
        var isOpen = _stream is not null && !IsLost && SDL_ResumeAudioStreamDevice(_stream);
        Tell(isSilent: !isOpen);
        if (isOpen)
            return true;
        Close();
        // The next try begins anew: only so it finds a sound server that was restarted.
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        return false;
    }

    /// <summary>Waits for a call to Fill that is under way. A device that was only paused would still be fed with silence.</summary>
    public void Close()
    {
        if (_stream is not null)
            SDL_DestroyAudioStream(_stream);
        _stream = null;
    }

    public void Dispose()
    {
        Close();
        _self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Once for each time that it goes or comes back: the game keeps trying.</summary>
    private void Tell(bool isSilent)
    {
        if (isSilent == _isSilent)
            return;
        _isSilent = isSilent;
        if (isSilent)
            Log.Warning($"No sound: {(SDL_GetError() is { Length: > 0 } reason ? reason : "the device has gone")}");
        else
            Log.Info("The sound is back.");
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
