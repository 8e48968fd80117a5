namespace Harbinet.Ui;

/// <summary>
/// The colours, type sizes and measures that every screen shares. Lengths are units of a screen 1080 wide in
/// portrait; the canvas scales them all by one factor.
/// </summary>
public static class Theme
{
    public static readonly Color Paper = Color.Hex("FFF8EA");
    public static readonly Color Ink = Color.Hex("1B2A41");
    public static readonly Color Muted = Color.Hex("7A6A55");
    public static readonly Color OnSun = Color.Hex("5A2E08");
    public static readonly Color Sun = Color.Hex("FFC23D");
    public static readonly Color Candle = Color.Hex("FFE9B8");
    public static readonly Color Teal = Color.Hex("17898F");
    public static readonly Color TealLight = Color.Hex("38C2B6");
    public static readonly Color Coral = Color.Hex("DB4933");
    public static readonly Color Mint = Color.Hex("55D68F");
    public static readonly Color Gain = Color.Hex("1F8A54");
    public static readonly Color Night = Color.Hex("0C2438");
    public static readonly Color Mist = Color.Hex("BFE0E4");
    public static readonly Color Scrim = Color.Hex("07182A");
    public static readonly Color Dimmed = Color.Hex("B2C2D0");

    /// <summary>What stands behind something else is multiplied by this.</summary>
    public static readonly Color InShade = Color.Hex("8494AC");
    public static readonly Color Shadow = Color.Hex("04101C");

    /// <summary>A mint bar is multiplied by this, so that white figures can be read on it.</summary>
    public static readonly Color MintUnderWhite = Color.Hex("8FBFAE");

    /// <summary>Keeps white text readable on a colour.</summary>
    public static readonly TextShadow WhiteTextShadow = new(Shadow.WithAlpha(0.45f));

    public static readonly Color Hearts = Color.Hex("D42A45");
    public static readonly Color Diamonds = Color.Hex("DF4A26");
    public static readonly Color Clubs = Color.Hex("17453F");
    public static readonly Color Spades = Color.Hex("1D2B4F");

    public const float ResultText = 74;
    public const float MainButtonText = 50;
    public const float TitleText = 46;
    public const float ValueText = 42;
    public const float ButtonText = 42;
    public const float NameText = 28;
    public const float BodyText = 28;
    public const float LabelText = 24;
    public const float SmallestText = 22;

    public const float Margin = 36;
    public const float PanelPadding = 38;
    public const float ButtonGap = 16;
    public const float GroupGap = 28;
    public const float TouchTarget = 84;
}
