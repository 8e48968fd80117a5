using static Harbinet.Engine.TextAlignment;

namespace Harbinet.Players;

/// <summary>One of a profile's figures.</summary>
public abstract class StatisticRow : Component
{
    public TextLabel statName = null!;
    public TextLabel statValue = null!;

    /// <summary>Only the share of won matches has one.</summary>
    public BarFillerV2? slider;
}

/// <summary>The six figures of a profile. Below the won matches the others are rows upright, and tiles across.</summary>
public sealed class StatisticsBoard<T> where T : StatisticRow, new()
{
    const float WonHeight = 180;

    static readonly Vector2 Left = new(0, 0.5f);

    public T Won { get; private set; } = null!;
    public T Played { get; private set; } = null!;
    public T Mode { get; private set; } = null!;
    public T Recipes { get; private set; } = null!;
    public T Floors { get; private set; } = null!;
    public T Donations { get; private set; } = null!;

    public Element Build() => Area(
        Driven<T>(row => WonMatches(Won = row)).Named("won").Top(WonHeight),
        Area(
            Figure(0, "played", "icons/cards", "profile_game_played", row => Played = row),
            Figure(1, "mode", "icons/star", "profile_game_mode", row => Mode = row),
            Figure(2, "recipes", "icons/ingredients", "profile_receipes_cooked", row => Recipes = row),
            Figure(3, "floors", "icons/key", "profile_floor_unlocked", row => Floors = row),
            Figure(4, "donations", "icons/heart", "profile_club_donations", row => Donations = row))
            .Fill(top: WonHeight + Theme.ButtonGap));

    static Element WonMatches(T row) => Well(
        Icon("icons/trophy", 136).At(Left, 100),
        Value(row, 56, CapitalRight).Fill(420, 80, 36, 24),
        Text("profile_game_won".GetLocalization(), 34, align: CapitalLeft)
            .Out<TextLabel>(label => row.statName = label).Fill(196, 80, 290, 24),
        ProgressBar(0).Out<BarFillerV2>(bar => row.slider = bar).Fill(196, 32, 36, WonHeight - 72));

    static Element Figure(int index, string name, string icon, string key, Func<T, T> take) => Driven<T>(row => Well(
        Picture(icon).Either(it => it.Size(80, 80).At(Left, 72), it => it.Size(124, 124).At(new Vector2(0.5f), 0, 64)),
        Value(take(row), 44, CapitalRight).Aligned(CapitalRight, CapitalCenter)
            .Either(it => it.Fill(460, 0, 36), it => it.Fill(10, 0, 10).Height(60).Do(Lower(48))),
        Text(key.GetLocalization(), 30, align: CapitalLeft)
            .Out<TextLabel>(label => row.statName = label).Aligned(CapitalLeft, CapitalCenter)
            .Shaped((_, isWide) =>
                (row.statName.MaxSize, row.statName.MinSize, row.statName.Color) = isWide ? (24, 20, Theme.Muted) : (32, 22, Theme.Ink))
            .Either(it => it.Fill(140, 0, 270), it => it.Fill(8, 0, 8).Height(40).Do(Lower(104)))))
        .Named(name)
        .Either(it => it.Part(Axis.Vertical, index, 5, Theme.ButtonGap), it => it.Part(Axis.Horizontal, index, 5, Theme.ButtonGap));

    static Element Value(T row, float size, TextAlignment align) =>
        Text("", size, weight: FontWeight.ExtraBold, align: align).Named("value").Out<TextLabel>(label => row.statValue = label);

    static Action<SceneObject> Lower(float by) => built => built.RectTransform!.AnchoredPosition = new Vector2(0, -by);
}
