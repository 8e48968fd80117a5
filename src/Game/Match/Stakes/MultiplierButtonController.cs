using BalloonSystem;
using static Harbinet.FoundationEngine.CoreEngineFormatter;
using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

/// <summary>One stake to choose: what a victory pays at it, and a button with its price.</summary>
public sealed class MultiplierButtonController : Component
{
    MultiplierTagController tagController = null!;
    TextLabel nameText = null!, prizeText = null!, costText = null!, championshipMultiplierText = null!;
    Button button = null!;
    SceneObject infoButton = null!;
    Action choose = static () => { };

    public static Element Build(MultiplierType type) =>
        Area().Layout(width: 0, flexibleWidth: 1).With<MultiplierButtonController>(it => it.Transform.Build(
            Picture(type == MultiplierType.NoMultiplier ? "ui/well-chosen" : "ui/well").Fill(),
            Text("", 30, Theme.Muted).Top(44, 30, 16).Out<TextLabel>(built => it.nameText = built),
            Icon($"store/coins-{1 + 2 * (int)type}", 190).At(new Vector2(0.5f, 1), 0, -176, new Vector2(0.5f)),
            Text("waiting_room_prize".GetLocalization(), Theme.LabelText, Theme.Muted).Top(34, 276),
            Text("", 44, Theme.Gain, FontWeight.ExtraBold).Top(56, 310, 12).Out<TextLabel>(built => it.prizeText = built),
            Area(Text("", Theme.LabelText, Theme.Muted).Out<TextLabel>(built => it.championshipMultiplierText = built)).Top(44, 366, 12)
                .Pressable(it.OnChampionshipInfoClick).Named("bonus").Do(built => it.infoButton = built),
            (type == MultiplierType.NoMultiplier
                ? SunButton("")
                : TealButton("").Out<UIAudioButton>(static audio => audio.soundId = SoundId.betSound))
                .Bottom(112, 22, 16).Named($"stake-{type}").Out<Button>(built => it.button = built)
                .Out<TextLabel>(built => (it.costText, built.MaxSize, built.Wrapping) = (built, 36, true)),
            MultiplierTagController.Build<MultiplierTagController>().At(Vector2.One, -34, -4)
                .Out<MultiplierTagController>(built => it.tagController = built)));

    /// <summary>"Normal", or "Stake ×2".</summary>
    public static string NameOf(TableMultiplier multiplier) =>
        multiplier.IsRaised ? "multiplier_amount_description".GetLocalization(multiplier.value) : "cw_multiplier_normal".GetLocalization();

    public void Fill(GameTable table, TableMultiplier multiplier, Action<TableMultiplier> onClick)
    {
        nameText.Text = NameOf(multiplier);
        var prize = table.CalculateJackpotCoins(
            table.NextCoinsMultiplier(), ServiceLocator.CoinsFeverDataModel.CalculateCoinsFeverIncrease(table));
        prizeText.Text = FormatNumber((long)(prize * multiplier.value));
        costText.Text = WaitingRoomUI.FormatBet(table, factor: (long)multiplier.value);
        tagController.SceneObject.SetActive(multiplier.IsRaised);
        if (multiplier.IsRaised)
            tagController.Fill(
                multiplier, TagSize.Small, TagPosition.Top, showPrizeText: false, shouldAnimate: false, shouldEnterAnimated: false);
        // A bonus on points that the table doesn't pay would be an empty promise.
        infoButton.SetActive(multiplier.IsRaised && new CleanMatchPrize(table.AllRewards).ChampionshipPoints > 0);
        championshipMultiplierText.Text =
            "multiplier_points".GetLocalization(multiplier.championshipPointsMultiplier.MultiplierToPercentage().TrimEnd('%'));
        button.OnClick.RemoveListener(choose);
        button.OnClick.AddListener(choose = () => onClick(multiplier));
    }

    public void OnChampionshipInfoClick() =>
        BalloonManager.Show(new(infoButton.Transform, "multiplier_bonus_championship_description".GetLocalization()));
}
