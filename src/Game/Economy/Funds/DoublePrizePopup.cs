using Harbinet.Ads;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Home;

namespace Harbinet.Economy;

/// <summary>Offers a larger prize in the next match for a video.</summary>
public sealed class DoublePrizeSceneController : PopupSceneController
{
    public const string SceneName = "DoubleWinRequestPopup";

    const string VIDEO_ERROR_KEY = "choose_table_video_error";

    public TextLabel multiplier = null!;

    static float CoinsMultiplier => ServiceLocator.MainConfig.videoRewards.chooseTable.coinsMultiplier;

    public void OnAcceptPressed() => Double().Forget();

    public void OnVideoError() => ToastManager.ShowLocalized(VIDEO_ERROR_KEY, ToastType.Error);

    protected override void OnStart() => multiplier.Text = $"<size=80%>x</size>{CoinsMultiplier}";

    async Task Double()
    {
        await ServerEventHandler.CallEventAsync<Match_DoubleCoinsEventDataInput, Match_DoubleCoinsEventDataOutput>(new())
            .ToastedOnFailure();
        var booster = FormattableString.Invariant($"ChooseTableX{CoinsMultiplier - 1}");
        ServiceLocator.Analytics.SendEvent(VirtualgoodGet.GetWith("rewardedVideo", booster), Feature.VideoReward);
        foreach (var table in ServiceLocator.GameTableCollection.OnOffer(SettingsController.Mode)
            .Where(static table => table.HasX2Enabled()))
            ServiceLocator.ChooserEvents.CoinBoosterAppliedEvent.RaiseEvent(table.ShortCode);
        if (this.IsPresent())
            Close();
    }
}

/// <summary>
/// Asks on the way into the chooser, once for each match that can be doubled. Whoever has pressed Play is looking for company, and friends
/// who press it together would miss each other. They also wait for whoever comes only to open the table's chest.
/// </summary>
public sealed class DoublePrizeAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public override float Priority => AuthorityPriority.Default;

    static PersistentInt AskedAfter => new($"[{ServiceLocator.UserId}] DoublePrize.askedAfter", 0);

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        var (player, asked) = (ServiceLocator.RuzuraDeze, AskedAfter);
        if (player is null || asked.Value == player.Statistics.Total.MatchesPlayed || ServiceLocator.UserManager is { IsInChestBreak: true }
            || !player.CanDoubleTablePrize(ServiceLocator.MainConfig.videoRewards.chooseTable.ShowEveryXMatches))
            return AuthorityDirective.Continue;
        asked.Value = (int)player.Statistics.Total.MatchesPlayed;
        ServiceLocator.NavigationSystem.EnqueueNavigation(DoublePrizeSceneController.SceneName);
        return AuthorityDirective.Break;
    }
}

[Scene(DoublePrizeSceneController.SceneName)]
sealed class DoublePrizeScene : PopupScene<DoublePrizeSceneController>
{
    protected override PopupShape? Shape => NoticeShape;

    protected override void SetUp(DoublePrizeSceneController popup) => popup.registerToNavigationHistory = false;

    protected override Element Content(DoublePrizeSceneController popup) => PrizeNotice.Of(
        "choose_table_double_prize_title".GetLocalization(), popup.Close,
        Area(
            PrizeNotice.Lit("store/coins-4", 310).Fill(0, 0, 220),
            Picture("store/burst").Size(270, 270).At(new Vector2(0.5f), 190).Turned(8).Containing(
                WhiteText("", 104).Inset(36).Named("multiplier").Out<TextLabel>(it => popup.multiplier = it))),
        NoticeText("choose_table_double_prize_description".GetLocalization()),
        CreamButton("choose_table_double_prize_refuse".GetLocalization(), popup.Close).Named("refuse"),
        SunButton("choose_table_double_prize_accept".GetLocalization(), icon: "icons/video").Named("accept")
            .WithVideo(VideoType.DoubleMatchCoins, popup.OnAcceptPressed, popup.OnVideoError));
}
