using System.Text.Json;

namespace Zivazo;

/// <summary>How a sound effect is played.</summary>
public sealed class SoundPair
{
    public SoundId soundId;
    public AudioClip? audioClip;
    public float pitchBase = 1;

    /// <summary>The pitch of each playing lies at most this far from the base.</summary>
    public float pitchVariance;

    public float volume = 1;

    /// <summary>Plays until its time is over, alone on its source.</summary>
    public bool loop;

    /// <summary>The game's own sounds, as sounds.json lists them.</summary>
    public static List<SoundPair> LoadAll()
    {
        using var table = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "assets", "sounds", "sounds.json")));
        var sounds = new List<SoundPair>();
        foreach (var entry in table.RootElement.GetProperty("effects").EnumerateObject())
            sounds.Add(new SoundPair
            {
                soundId = Enum.Parse<SoundId>(entry.Name),
                audioClip = AudioClip.Get("effects/" + entry.Name),
                pitchVariance = entry.Value.GetProperty("pitchVariance").GetSingle(),
                volume = entry.Value.GetProperty("volume").GetSingle(),
                loop = entry.Value.GetProperty("loop").GetBoolean(),
            });
        return sounds;
    }
}
