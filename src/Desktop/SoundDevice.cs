using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Harbinet.Engine;
using SDL;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>
/// The loudspeakers, which ask for sound on a thread of their own. A machine without them plays silently until some are
/// plugged in; when others take their place, the sound follows by itself.
/// </summary>
sealed unsafe class SoundDevice : IDisposable
{
    SDL_AudioStream* stream;
    bool isPaused;
    bool isServerLost;

    /// <summary>Twice the usual: on a busy machine that leaves half the gaps, and the 46 ms aren't noticed.</summary>
    const string SamplesAtOnce = "2048";

    public SoundDevice()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, SamplesAtOnce);
        // Asked on a machine without a sound card, ALSA would fill the terminal with complaints.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd"))
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pipewire,pulseaudio");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) || !TryOpen())
            Log.Info($"There is no sound: {SDL_GetError()}.");
    }

    /// <summary>A device has gone. When it was the last one on Linux, the sound server has ended.</summary>
    public void NoteLoss()
    {
        int left;
        SDL_free(SDL_GetAudioPlaybackDevices(&left));
        isServerLost = left == 0 && OperatingSystem.IsLinux();
    }

    /// <summary>The next server's devices are never told of; only whoever begins anew finds them.</summary>
    public void SeekServer()
    {
        if (!isServerLost)
            return;
        Close();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        isServerLost = !SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (!isServerLost)
            TryOpen();
    }

    /// <summary>Takes up loudspeakers when there were none; also called for every further device.</summary>
    public bool TryOpen()
    {
        if (stream is not null)
            return true;
        var spec = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = AudioOutput.SampleRate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, &Fill, IntPtr.Zero);
        Pause(isPaused);
        return stream is not null;
    }

    /// <summary>While paused, the sounds pass silently.</summary>
    public void Pause(bool paused)
    {
        isPaused = paused;
        if (stream is null)
            return;
        if (paused)
        {
            AudioOutput.FadeOut();
            SDL_PauseAudioStreamDevice(stream);
        }
        else
        {
            AudioOutput.FadeIn();
            SDL_ResumeAudioStreamDevice(stream);
        }

        AudioOutput.HasDevice = !paused;
    }

    public void Dispose()
    {
        Pause(true);
        Close();
    }

    void Close()
    {
        AudioOutput.HasDevice = false;
        if (stream is not null)
            SDL_DestroyAudioStream(stream);
        stream = null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(IntPtr userData, SDL_AudioStream* stream, int wantedBytes, int totalBytes)
    {
        const int pairs = 1024;
        Span<float> part = stackalloc float[pairs * 2];
        for (var left = wantedBytes; left > 0;)
        {
            var count = Math.Min(part.Length, (left + 7) / 8 * 2);
            AudioOutput.Fill(part[..count]);
            fixed (float* samples = part)
                SDL_PutAudioStreamData(stream, (IntPtr)samples, count * sizeof(float));
            left -= count * sizeof(float);
        }
    }
}
