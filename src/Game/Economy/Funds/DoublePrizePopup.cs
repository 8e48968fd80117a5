using System.Numerics;
using Harbinet.Ads;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Economy;

/// <summary>The table that was chosen, and what the waiting room is told afterwards.</summary>
public sealed record DoublePrizeContext(GameTable Table, WaitingRoomSceneContext waitingRoomContext) : ISceneContext
{
    public const string SceneName = "DoubleWinRequestPopup";
}

/// <summary>On the way to a table, offers a larger prize for a video.</summary>
public sealed class DoublePrizeSceneController : PopupSceneController
{
    const string VIDEO_ERROR_KEY = "choose_table_video_error";

    public TextLabel multiplier = null!;

    DoublePrizeContext? data;

    static float CoinsMultiplier => ServiceLocator.MainConfig.videoRewards.chooseTable.coinsMultiplier;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        data = context as DoublePrizeContext;
        multiplier.Text = $"<size=80%>x</size>{CoinsMultiplier}";
        if (data is null)
            Close();
    }

    public void OnAcceptPressed() => Double().Forget();

    public void OnRefusePressed() => ServiceLocator.NavigationSystem.NavigateImmediate("WaitingRoomPanel", data?.waitingRoomContext);

    public void OnVideoError() => ToastManager.ShowLocalized(VIDEO_ERROR_KEY, ToastType.Error);

    async Task Double()
    {
        await ServerEventHandler.CallEventAsync<Match_DoubleCoinsEventDataInput, Match_DoubleCoinsEventDataOutput>(new()).ToastedOnFailure();
        var booster = FormattableString.Invariant($"ChooseTableX{CoinsMultiplier - 1}");
        ServiceLocator.Analytics.SendEvent(VirtualgoodGet.GetWith("rewardedVideo", booster), Feature.VideoReward);
        if (IsDestroyed || data is null)
            return;
        // The fire adds to the video's factor; the two aren't multiplied.
        data.waitingRoomContext.coinsMultiplier = CoinsMultiplier + ServiceLocator.ShortEventDataGetter.FireBonus;
        ServiceLocator.NavigationSystem.EnqueueNavigation("WaitingRoomPanel", data.waitingRoomContext);
    }
}

[Scene(DoublePrizeContext.SceneName)]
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
        CreamButton("choose_table_double_prize_refuse".GetLocalization(), popup.OnRefusePressed).Named("refuse"),
        SunButton("choose_table_double_prize_accept".GetLocalization(), icon: "icons/video").Named("accept")
            .WithVideo(VideoType.DoubleMatchCoins, popup.OnAcceptPressed, popup.OnVideoError));
}
