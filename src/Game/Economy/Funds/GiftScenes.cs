using Harbinet.Ads;
using Harbinet.Economy;

namespace Harbinet.Zivazo.InsufficientFunds;

abstract class GiftScene<T> : PopupScene<T> where T : ActionDeniedGiftPopupController, new()
{
    protected override PopupShape? Shape => NoticeShape;

    protected override void SetUp(T popup) => (popup.backBehaviour, popup.registerToNavigationHistory) = (BackBehaviour.Custom, false);

    protected static Element Gift(T popup) => Area(
        PrizeNotice.Lit("chests/gift-big-ready").Fill(0, 60).With<CurrencySource>(it => it.type = CurrencyType.Coins)
            .Do(built => popup.gift = built.Find("Picture")!.GetComponent<Image>()!),
        Pill("dark", WhiteText("", 46, color: Theme.Sun).Named("amount").Out<TextLabel>(it => popup.amount = it))
            .Size(300, 76).At(new Vector2(0.5f, 0), 0, 62),
        Area().With<Confetti>(it => popup.confetti = it));

    protected static Element Collect(T popup) =>
        SunButton("bankrupt_redeem".GetLocalization(), popup.OnRedeemPressed, size: Theme.MainButtonText)
            .Named("collect").Out<Button>(it => popup.redeemButton = it);
}

[Scene(ActionDeniedGiftPopupController.SceneName)]
sealed class FreeGiftScene : GiftScene<ActionDeniedGiftPopupController>
{
    protected override Element Content(ActionDeniedGiftPopupController popup) => PrizeNotice.Of(
        "bankrupt_gift_title".GetLocalization(), close: null, Gift(popup),
        NoticeText("bankrupt_gift_description".GetLocalization()), Collect(popup));
}

[Scene(ActionDeniedVideoPopupController.SceneName)]
sealed class VideoGiftScene : GiftScene<ActionDeniedVideoPopupController>
{
    protected override Element Content(ActionDeniedVideoPopupController popup)
    {
        var videos = ServiceLocator.MainConfig.bankruptHelper.VideoToDisplayCount(ServiceLocator.RuzuraDeze?.Grade ?? 0);
        return PrizeNotice.Of("bankrupt_video_title".GetLocalization(), popup.Close, Gift(popup),
            NoticeText("").Out<TextLabel>(it => popup.description = it),
            [.. Enumerable.Range(0, videos).Select(i => Video(popup, i + 1).Named($"video {i + 1}")), Collect(popup)]);
    }

    static Element Video(ActionDeniedVideoPopupController popup, int number) =>
        SunButton($"{number}").Do(built =>
        {
            var face = built.Find("Face")!.Transform;
            face.GetComponentInChildren<TextLabel>(includeInactive: true)!.RectTransform.Stretch(88);
            var place = new Vector2(0.5f);
            var (video, check) = (Icon("icons/video", 84).At(place, -36)(face), Icon("ui/step-done", 76).At(place, -36)(face));
            popup.videoButtons.Add(
                new VideoButton(built.GetComponent<Button>()!, video.GetComponent<Image>()!, check.GetComponent<Image>()!));
        }).WithVideo(VideoType.Bankrupt, popup.OnVideoSuccess, popup.OnVideoError);
}
