namespace ZivazoV2.UI;

/// <summary>What the auto-play control shows.</summary>
public enum AutoPlayState
{
    /// <summary>Not available in this match.</summary>
    Off = 0,

    /// <summary>Playing for the local player.</summary>
    Enabled = 1,

    /// <summary>Available and switched off.</summary>
    Disabled = 2,

    /// <summary>Switched off, with no use left.</summary>
    Consumed = 3,
}
