namespace Harbinet.Engine;

public enum FontWeight
{
    Regular,
    SemiBold,
    Bold,
    ExtraBold,
}

public enum TextAlignment
{
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
    /// <summary>Centred on the height of the capitals, as labels and buttons are.</summary>
    CapitalLeft,
    CapitalCenter,
    CapitalRight,
}

public enum TextOverflow
{
    Overflow,
    Truncate,
    Ellipsis,
}

/// <summary>A hard copy of the text below it.</summary>
/// <param name="Color">Its colour; the text's own alpha counts too.</param>
/// <param name="Offset">How far down, as a share of the font size.</param>
public readonly record struct TextShadow(Color Color, float Offset = 0.06f);

/// <summary>Colours that run down over each line.</summary>
public readonly record struct TextGradient(Color Top, Color Bottom)
{
    /// <summary>Colours that run along the line instead.</summary>
    public Color[]? Along { get; init; }
}
