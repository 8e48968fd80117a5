using Harbinet.Competition;

namespace Harbinet.Tournament;

/// <summary>
/// Something that this device has shown of a tournament. Each mode and level has its own, which the next weekend takes over.
/// </summary>
sealed record SeenFlag(string Name, ITournamentConfig Of)
{
    string Key => $"{Name}.{Of.TableShortCode}.{Of.Stars}";

    public bool IsSet { get => Preferences.GetInt(Key) == 1; set => Preferences.SetInt(Key, value ? 1 : 0); }
}
