using Harbinet.Economy;

namespace BalloonSystem;

/// <summary>The values are the sizes of the type.</summary>
public enum TextSize
{
    Normal = 36,
    Medium = 46,
    Big = 56,
}

/// <summary>The side of its target on which a balloon stands.</summary>
public enum Orientation
{
    Up = 0,
    Left = 1,
    Right = 2,
    Down = 3,
}

[Flags]
public enum ClosureType
{
    Never = 0,
    FromAnyInput = 1,
    FromConfirmButton = 2,
    FromCode = 4,
    Automatic = 8,
}

/// <summary>What a balloon says, where it stands and how it goes.</summary>
/// <param name="balloonWidth">The text's; 0 or less follows the content.</param>
/// <param name="trianglePercentagePosition">Where the pointer stands along its side, from 0 to 1.</param>
/// <param name="enhanceTarget">Stays lit and can be pressed while the rest of the screen is darkened.</param>
public sealed class BalloonParams(
    Transform? transform,
    string? text,
    PrizeContainer? prizeContainer = null,
    float balloonWidth = -1,
    float trianglePercentagePosition = 0.5f,
    string sortingLayer = BalloonManagerBehaviour.DEFAULT_SORTING_LAYER,
    int sortingOrder = BalloonManagerBehaviour.DEFAULT_SORTING_ORDER,
    RectTransform? enhanceTarget = null)
{
    public const TextSize DefaultTextSize = TextSize.Medium;
    public const string DefaultButtonLocalizationKey = "confirm";
    public const ClosureType DefaultClosureType = ClosureType.FromAnyInput;
    public const float DefaultDuration = 4;
    public const Orientation DefaultPosition = Orientation.Up;

    public BalloonParams(Transform? transform, PrizeContainer? prizeContainer) : this(transform, null, prizeContainer) { }

    /// <summary>The balloon points at its pivot.</summary>
    public Transform? Transform { get; set; } = transform;

    /// <summary>Translated already.</summary>
    public string? Text { get; set; } = text;

    public TextSize TextSize { get; set; } = DefaultTextSize;
    public PrizeContainer? PrizeContainer { get; set; } = prizeContainer;
    public ClosureType ClosureType { get; set; } = DefaultClosureType;

    /// <summary>Doesn't run when another balloon or a navigation takes this one away.</summary>
    public Action? CloseCallback { get; set; }

    public Orientation Orientation { get; set; } = DefaultPosition;

    /// <summary>Sets what depends on the window's shape, when the balloon opens and whenever the window changes.</summary>
    public Action<BalloonParams>? FindSide { get; set; }

    /// <summary>Seconds before an automatic close.</summary>
    public float ShowDuration { get; set; } = DefaultDuration;

    public string? ButtonLocalizationKey { get; set; } = DefaultButtonLocalizationKey;
    public bool FollowTransform { get; set; } = true;
    public bool ForceInLinePrizes { get; set; }
    public float BalloonWidth { get; set; } = balloonWidth;
    public float TrianglePercentagePosition { get; set; } = trianglePercentagePosition;
    public string SortingLayer { get; set; } = sortingLayer;
    public int SortingOrder { get; set; } = sortingOrder;
    public RectTransform? EnhanceTarget { get; set; } = enhanceTarget;

    /// <summary>Whether the lit element is put back when the balloon closes.</summary>
    public bool DisenchantOnClosure { get; set; } = true;

    /// <summary>For the icons in the text; without one they are the currencies'.</summary>
    public TextSpriteSheet? SpriteAsset { get; set; }

    public Vector2 Offset { get; set; }
}
