namespace Harbinet.Players;

public sealed class DivisionGraphicsConfig : RankingGraphicsConfig
{
    public List<DivisionGraphic> graphics =
    [
        Look(DivisionMaterial.Wood, "wood", "C4834F"),
        Look(DivisionMaterial.Bronze, "bronze", "E09A5E"),
        Look(DivisionMaterial.Silver, "silver", "CFDCE6"),
        Look(DivisionMaterial.Gold, "gold", "FFC23D"),
        Look(DivisionMaterial.Sapphire, "sapphire", "5B9BF0"),
        Look(DivisionMaterial.Ruby, "ruby", "F0566B"),
        Look(DivisionMaterial.Emerald, "emerald", "55D68F"),
        Look(DivisionMaterial.Amethyst, "amethyst", "B586F0"),
        Look(DivisionMaterial.Diamond, "diamond", "BFF0FF"),
        Look(DivisionMaterial.MonthlyPass, "monthly-pass", "FFD966"),
    ];

    public override IRankingGraphic GetGraphics(Enum material) => Find(graphics, material);

    static DivisionGraphic Look(DivisionMaterial rank, string name, string color)
    {
        var shield = Sprites.Get($"ranks/shield-{name}");
        return new()
        {
            rank = rank, smallShield = shield, bigShield = shield, frame = Frame($"ranks/frame-{name}"),
            imageColor = Color.White, divisionColor = Color.Hex(color),
        };
    }
}

public sealed class DivisionGraphic : IRankingGraphic
{
    public DivisionMaterial rank;
    public Sprite? smallShield;
    public Sprite? bigShield;
    public Sprite? frame;
    public Color imageColor;
    public Color divisionColor;

    public Enum Rank => rank;
    public Sprite? Frame => frame;
    public Sprite? SmallShield => smallShield;
    public Sprite? BigShield => bigShield;
    public Color ImageColor => imageColor;
    public Color RankingColor => divisionColor;
}
