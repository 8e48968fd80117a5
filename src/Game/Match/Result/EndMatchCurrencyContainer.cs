using System.Numerics;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.NewHome;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.FoundationEngine.CoreEngineFormatter;
using static Harbinet.Ui.Kit.Kit;

namespace ZivazoV2;

/// <summary>What the match brought, side by side: coins and tokens, and the points and goods of running events.</summary>
public sealed class EndMatchCurrencyContainer : Component
{
    public const float Height = 160;

    /// <summary>Seconds for which the top bar's counters come in to catch the gains.</summary>
    const float CountersTime = 3;

    readonly List<(long Gain, TextLabel Text, Transform TagSocket)> counters = [];
    EndMatchPanelArgs args = null!;

    public static Element Build(EndMatchPanelArgs args) => Area().Named("prize").With<CanvasGroup>(static group => group.Alpha = 0).With<EndMatchCurrencyContainer>(it =>
    {
        it.args = args;
        var prize = args.MatchPrize;
        it.Transform.Build(WideRow(Theme.ButtonGap,
            it.Box("end_match_coins", "icons/coin", args.wonCoins, isMain: true).With<CurrencySource>(static source => source.type = CurrencyType.Coins),
            it.Box("end_match_tokens", "icons/token", args.wonTokens).With<CurrencySource>(static source => source.type = CurrencyType.Tokens),
            it.Box("end_match_points", "icons/championship-point", prize.ChampionshipPoints),
            it.Box("end_match_swords", "icons/war-sword", prize.ClubSwords),
            it.Box("end_match_hay", "icons/hay", prize.HorseRaceSpecialIngredient)));
    });

    /// <summary>A video or a booster has multiplied the coins.</summary>
    bool HasCoinsBonus => (args.win || args.tie) && Math.Round(args.coinMultiplier, 2, MidpointRounding.ToEven) > 1;

    Element Box(string labelKey, string icon, long gain, bool isMain = false)
    {
        TextLabel text = null!;
        return Area(
                Picture(isMain ? "ui/well-chosen" : "ui/well").Fill(),
                Text(labelKey.GetLocalization(), Theme.BodyText, Theme.Muted).Top(40, 18, 12),
                Row(12, Icon(icon, 60), Text("+0", 52, weight: FontWeight.ExtraBold).Named($"{labelKey}-gain").Out<TextLabel>(label => text = label)).Bottom(76, 20, 14),
                Icon("icons/double-coins", 84).At(new Vector2(0, 1), 40, -22).Named("coins-bonus").Hidden(!isMain || !HasCoinsBonus),
                Area().Size(0, 0).At(Vector2.One, -34, -8).Do(socket => counters.Add((gain, text, socket.Transform))))
            .Layout(width: 0, flexibleWidth: isMain ? 3 : 2).Hidden(gain <= 0);
    }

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
            FXController.Instance?.PlaySound(SoundId.coinSound);
        if (args.wonTokens > 0)
            FXController.Instance?.PlaySound(SoundId.tokenSound, 0.3f);
        ServiceLocator.TowerClubWarDataGetter.SwordsGainedFromEndMatch += args.MatchPrize.ClubSwords;
        var all = new Sequence();
        foreach (var (gain, text, socket) in counters.Where(counter => counter.Gain > 0))
            all.Insert(0.15, GainCount.Of(gain, args.tableMultiplier, socket, 1, counted => text.Text = $"+{FormatNumber(counted)}"));
        return all.SetTarget(this).OnComplete(StartCgaControllerAnimation);
    }

    /// <summary>The balances may change now. All other gains have been shown here.</summary>
    static void StartCgaControllerAnimation()
    {
        UserInfoBarComponent.SetVisibilityWithDuration(UserInfoBarComponent.InfoBarVisibility.OnlyCurrency, CountersTime);
        ServiceLocator.CgaController.RemoveAnimationsNotOfType(CurrencyType.Coins, CurrencyType.Tokens);
        ServiceLocator.CgaController.Wait = false;
    }
}
