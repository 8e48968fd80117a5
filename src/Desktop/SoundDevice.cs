using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Harbinet.Engine;
using SDL;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>The loudspeakers, which ask for sound on a thread of their own. A machine without them plays silently.</summary>
sealed unsafe class SoundDevice : IDisposable
{
    readonly SDL_AudioStream* stream;

    SoundDevice(SDL_AudioStream* stream) => this.stream = stream;

    public static SoundDevice Open()
    {
        // Asked on a machine without a sound card, ALSA would fill the terminal with complaints.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd"))
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pipewire,pulseaudio");
        var spec = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = AudioOutput.SampleRate };
        var stream = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)
            ? SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, &Fill, IntPtr.Zero)
            : null;
        var device = new SoundDevice(stream);
        if (stream is null)
            Log.Info($"There is no sound: {SDL_GetError()}.");
        else
            device.Pause(false);
        return device;
    }

    /// <summary>While paused, the sounds pass silently.</summary>
    public void Pause(bool paused)
    {
        if (stream is null)
            return;
        AudioOutput.HasDevice = !paused;
        if (paused)
            SDL_PauseAudioStreamDevice(stream);
        else
            SDL_ResumeAudioStreamDevice(stream);
    }

    public void Dispose()
    {
        AudioOutput.HasDevice = false;
        if (stream is not null)
            SDL_DestroyAudioStream(stream);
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
