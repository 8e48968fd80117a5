namespace Harbinet.Events;

public enum ShortEventButtonType
{
    All = 0,
    None = 1,
    Home = 2,
    ChooseTable = 3,
    EndMatch = 4,
}

/// <summary>Which parts of a <see cref="ShortEventButton"/> show in one place.</summary>
public sealed class ShortEventButtonConfiguration
{
    public bool showCounter;
    public bool showTimer;
    public bool openPopup;
    public bool showPlayButtonInPopup;
    public bool showFlameBackground;
    public bool animateTicks;

    /// <summary>It is away until the event has begun.</summary>
    public bool showOnlyWhenPlayable;

    /// <summary>The flame burns as soon as the streak is complete; otherwise one victory later.</summary>
    public bool showAnimationFromThreeTicks;

    public static IReadOnlyDictionary<ShortEventButtonType, ShortEventButtonConfiguration> Of { get; } =
        new Dictionary<ShortEventButtonType, ShortEventButtonConfiguration>
        {
            [ShortEventButtonType.All] = new()
            {
                showCounter = true, showTimer = true, openPopup = true, showPlayButtonInPopup = true, showFlameBackground = true,
                animateTicks = true, showOnlyWhenPlayable = true, showAnimationFromThreeTicks = true,
            },
            [ShortEventButtonType.None] = new(),
            [ShortEventButtonType.Home] = new()
            {
                showTimer = true, openPopup = true, showPlayButtonInPopup = true,
                showFlameBackground = true, showAnimationFromThreeTicks = true,
            },
            [ShortEventButtonType.ChooseTable] = new()
            {
                showCounter = true, showTimer = true, openPopup = true, showFlameBackground = true,
                animateTicks = true, showOnlyWhenPlayable = true, showAnimationFromThreeTicks = true,
            },
            [ShortEventButtonType.EndMatch] =
                new() { showCounter = true, showFlameBackground = true, animateTicks = true, showOnlyWhenPlayable = true },
        };
}
