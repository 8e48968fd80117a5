using System.Collections;
using Harbinet.Economy;
using Harbinet.Home;
using Harbinet.NewHome;
using static Harbinet.FoundationEngine.CoreEngineFormatter;

namespace ZivazoV2;

/// <summary>
/// What the match brought: coins and tokens, and the points and goods of running events. Upright they stand side by side on the
/// paper, across one below the other on a plate of their own.
/// </summary>
public sealed class EndMatchCurrencyContainer : Component
{
    const string PointsKey = "end_match_points", HayKey = "end_match_hay";
    const float BoxHeight = 160;
    const float LineGap = 34;
    const float PlateHead = 76;
    const float PlateLine = 104;

    /// <summary>Seconds for which the top bar's counters come in to catch the gains.</summary>
    const float CountersTime = 3;

    readonly List<(Gain Gain, TextLabel Text, Transform TagSocket)> counters = [];
    EndMatchPanelArgs args = null!;

    /// <param name="Flies">Set for what the stake multiplies and the top bar counts.</param>
    sealed record Gain(string LabelKey, string Icon, long Amount, CurrencyType? Flies = null);

    public static bool HasAny(EndMatchPanelArgs args) => GainsOf(args) is not [];

    public static float HeightOf(EndMatchPanelArgs args) => LinesOf(GainsOf(args)).Length * (BoxHeight + LineGap) - LineGap;

    /// <summary>More than three gains move closer together.</summary>
    public static float PlateHeightOf(EndMatchPanelArgs args) => PlateHead + 20 + MathF.Min(GainsOf(args).Length, 3.5f) * PlateLine;

    public static Element Build(EndMatchPanelArgs args) => Area().Named("prize")
        .With<CanvasGroup>(static group => group.Alpha = 0)
        .With<EndMatchCurrencyContainer>(it =>
        {
            it.args = args;
            var gains = GainsOf(args);
            it.Transform.Build(
                DarkPlate(WhiteText("end_match_you_won".GetLocalization(), 34, color: Theme.Mist).Top(48, 18, 24))
                    .With<CanvasGroup>().Shaped(static (plate, isWide) => plate.GetComponent<CanvasGroup>()!.Alpha = isWide ? 1 : 0),
                Area([.. gains.Select((gain, i) => it.Box(gain).Either(
                        box => OnPaper(box, gain, LinesOf(gains)),
                        box => box.Part(Axis.Vertical, i, gains.Length, 10)))])
                    .Either(static boxes => boxes, static boxes => boxes.Fill(24, 26, 24, PlateHead)));
        });

    /// <summary>More than two gains need two lines: the currencies, then the rest.</summary>
    static Gain[][] LinesOf(Gain[] gains) =>
        gains.Length <= 2 ? [gains] : [.. gains.GroupBy(gain => gain.Flies is null).Select(line => line.ToArray())];

    static Element OnPaper(Element box, Gain gain, Gain[][] lines)
    {
        var line = Array.FindIndex(lines, line => line.Contains(gain));
        return box.Part(Axis.Horizontal, Array.IndexOf(lines[line], gain), lines[line].Length, Theme.ButtonGap).Do(built =>
        {
            var (rect, step) = (built.RectTransform!, BoxHeight + LineGap);
            rect.OffsetMin = rect.OffsetMin with { Y = (lines.Length - 1 - line) * step };
            rect.OffsetMax = rect.OffsetMax with { Y = -line * step };
        });
    }

    static Gain[] GainsOf(EndMatchPanelArgs args) => Array.FindAll<Gain>(
    [
        new("end_match_coins", "icons/coin", args.wonCoins, CurrencyType.Coins),
        new("end_match_tokens", "icons/token", args.wonTokens, CurrencyType.Tokens),
        new(PointsKey, "icons/championship-point", args.MatchPrize.ChampionshipPoints),
        new("end_match_swords", "icons/war-sword", args.MatchPrize.ClubSwords),
        new(HayKey, "icons/hay", args.MatchPrize.HorseRaceSpecialIngredient),
    ], static gain => gain.Amount > 0);

    /// <summary>
    /// A video or a booster has multiplied the coins. The fire has a smaller share in the multiplier, and is named beside them.
    /// </summary>
    bool HasCoinsBonus =>
        (args.win || args.tie) && args.coinMultiplier >= ServiceLocator.MainConfig.videoRewards.chooseTable.coinsMultiplier;

    Element Box(Gain gain)
    {
        TextLabel text = null!;
        var isCoins = gain.Flies == CurrencyType.Coins;
        var box = Area(
            Picture(isCoins ? "ui/well-chosen" : "ui/well").Fill(),
            Text(LabelOf(gain), Theme.BodyText, Theme.Muted)
                .Either(static label => label.Top(40, 18, 12), static label => label.Fill(296, 0, 50, 0))
                .Aligned(TextAlignment.CapitalCenter, TextAlignment.CapitalRight),
            Row(12, Icon(gain.Icon, 60),
                Text("+0", 52, weight: FontWeight.ExtraBold).Named($"{gain.LabelKey}-gain").Out<TextLabel>(it => text = it))
                .Either(static amount => amount.Bottom(76, 20, 14), static amount => amount.Fill(22, 0, 206, 0))
                .Shaped(static (row, isWide) =>
                    row.GetComponent<HorizontalLayoutGroup>()!.ChildAlignment =
                        isWide ? ChildAlignment.MiddleLeft : ChildAlignment.MiddleCenter),
            Icon("icons/double-coins", 84).In(new(0, 1, 40, -22), new(0, 1, 0, -4, 0.8f))
                .Named("coins-bonus").Hidden(!isCoins || !HasCoinsBonus),
            Icon("icons/hay-booster", 84).In(new(0, 1, 40, -22), new(0, 1, 0, -4, 0.8f)).Named("hay-bonus").Containing(HomeLook.Sparkles())
                .Hidden(gain.LabelKey != HayKey || !ServiceLocator.RaceManager.HasHayBoosterActive),
            Point().In(new(1, 1, -34, 4, 0.9f), new(1, 0.5f, 0, 0, 0.9f)).Do(socket => counters.Add((gain, text, socket.Transform))));
        return gain.Flies is { } type ? box.With<CurrencySource>(source => source.type = type) : box;
    }

    /// <summary>A raised stake adds to the championship points by a factor of their own.</summary>
    string LabelOf(Gain gain) => gain.Flies == CurrencyType.Coins && args is { win: true, hasFireBonus: true, fireBonusPercentage: > 0 }
        ? "end_match_fire_coins".GetLocalization(args.fireBonusPercentage)
        : gain.LabelKey == PointsKey && MultiplierFeatureBlocker.Shows(args.tableMultiplier)
        ? $"{PointsKey.GetLocalization()} +{"percent".GetLocalization(args.tableMultiplier.championshipPointsMultiplier.MultiplierToPercentage().TrimEnd('%'))}"
        : gain.LabelKey.GetLocalization();

    public void ShowCurrencyPanel()
    {
        Transform.LocalScale = new Vector3(1, 0, 1);
        Transform.TweenScale(Vector3.One, 0.4).SetEase(Ease.OutBack);
        GetComponent<CanvasGroup>()!.TweenFade(1, 0.2);
        FXController.Instance?.PlaySound(SoundId.openPopup);
    }

    public Tween Fill()
    {
        if (args.wonCoins > 0)
            FXController.Instance?.PlaySoundSparingly(SoundId.coinSound);
        ServiceLocator.ClubWarDataModel.SwordsGainedFromEndMatch += args.MatchPrize.ClubSwords;
        var all = new Sequence();
        if (args.wonTokens > 0)
            StartRoutine(SoundTokens(all));
        foreach (var (gain, text, socket) in counters)
        {
            var stake = gain.Flies is null ? null : args.tableMultiplier;
            all.Insert(0.15, GainCount.Of(gain.Amount, stake, socket, 1, counted => text.Text = $"+{FormatNumber(counted)}"));
            if (gain.LabelKey == PointsKey && MultiplierFeatureBlocker.Shows(args.tableMultiplier))
                MultiplierTagController.Put(socket, args.tableMultiplier);
        }

        return all.SetTarget(this).OnComplete(StartCgaControllerAnimation);
    }

    /// <summary>A moment after the coins. When the count is hurried on, the tokens fly by then, with the same sound.</summary>
    static IEnumerator SoundTokens(Tween count)
    {
        yield return new WaitForSeconds(0.3);
        if (count.IsActive)
            FXController.Instance?.PlaySound(SoundId.tokenSound);
    }

    /// <summary>
    /// The balances may change now, and stickers fly, too; ingredients as soon as the panel has shown them. All else is shown there.
    /// </summary>
    void StartCgaControllerAnimation()
    {
        var gains = ServiceLocator.CgaController;
        UserInfoBarComponent.SetVisibilityWithDuration(UserInfoBarComponent.InfoBarVisibility.OnlyCurrency, CountersTime);
        args.ingredientFlights = gains.Take(CurrencyType.Ingredients);
        gains.RemoveAnimationsNotOfType(CurrencyType.Coins, CurrencyType.Tokens, CurrencyType.Collectible);
        gains.Wait = false;
    }
}
