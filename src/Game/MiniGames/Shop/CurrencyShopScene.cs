namespace Harbinet.MiniGames;

/// <summary>Offers two by two on a paper that is as high as they need. The event's picture stands above them, or at their left.</summary>
[Scene(NewPlinkoCurrencyPopupViewController.SceneName)]
sealed class CurrencyShopScene : PopupScene<NewPlinkoCurrencyPopupViewController>
{
    const float Head = 84;
    const float LineHeight = 56;
    const float TimerHeight = 62;
    const float PictureHeight = 340;

    static readonly CurrencyPopupViewContext Nothing = new();

    protected override PopupShape? Shape => new(
        new Vector2(ScreenShape.IsLandscape && HasPicture ? 1240 : 972, Top + CellsHeight + Foot),
        HasPicture && !ScreenShape.IsLandscape ? PictureHeight + 40 : 70);

    static CurrencyPopupViewContext Context =>
        ScenesOmnibus.GetSceneContext(NewPlinkoCurrencyPopupViewController.SceneName) as CurrencyPopupViewContext ?? Nothing;

    static bool HasPicture => Context.CustomTemplate is not null;

    static float Top => Head + (string.IsNullOrEmpty(Context.LocalizedBody) ? 0 : LineHeight)
        + (ServiceLocator.NowProvider.UtcNow < Context.EventExpirationDate ? TimerHeight + 20 : 0);

    static float Foot => string.IsNullOrEmpty(Context.LocalizedFooter) ? 60 : LineHeight + 50;

    static float CellsHeight => (Context.PurchasableAndSpriteArray.Length + 1) / 2 * (ScreenShape.IsLandscape ? 340 : 440);

    protected override Element Content(NewPlinkoCurrencyPopupViewController popup) => Area(
        Area().Size(440, PictureHeight).Do(built => popup.customTemplateSocket = built.Transform)
            .Shaped(static (socket, isWide) =>
            {
                socket.AnchorMin = socket.AnchorMax = isWide ? new Vector2(0, 0.5f) : new Vector2(0.5f, 1);
                socket.AnchoredPosition = isWide ? new Vector2(260, -20) : new Vector2(0, PictureHeight / 2 + 40);
            }).OutsideLayout(),
        Offers(popup)).Do(static built => built.Transform.Children[0].SetAsLastSibling());

    static Element Offers(NewPlinkoCurrencyPopupViewController popup) => PopupPanel("", popup.Close, false,
        Area(
            Text("", 32, Theme.Muted).Out<TextLabel>(label => popup.bodyText = label).Top(LineHeight, Head - 6, 20),
            Countdown(popup).Shaped(static (timer, _) => timer.AnchoredPosition = new Vector2(0, -Top + TimerHeight / 2 + 20)),
            Area().Do(built => popup.cellSectionContainer = built.Transform).Shaped(static (cells, _) => cells.Stretch(0, Foot, 0, Top)),
            Text("", 28, Theme.Muted, wrap: true).Bottom(LineHeight + 10, 34, 10).Out<TextLabel>(label => popup.footerText = label)
        ).Shaped(static (area, isWide) => area.Stretch(isWide && HasPicture ? 520 : Theme.PanelPadding, 0, Theme.PanelPadding, 0))
    ).Do(built => popup.titleText = built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!);

    static Element Countdown(NewPlinkoCurrencyPopupViewController popup) => Pill("dark", Row(10,
            Icon("glyphs/clock", 30, Theme.Sun),
            WhiteText("", Theme.BodyText, color: Theme.Sun).Out<TextLabel>(label => popup.timerDescriptionText = label),
            WhiteText("", Theme.BodyText, color: Theme.Sun).Out<TextLabel>(label => popup.timerText = label)))
        .Size(470, TimerHeight).At(new Vector2(0.5f, 1)).Do(built => popup.timerContainer = built)
        .With<TimerController>(timer =>
        {
            timer.timeFormat = TimeFormatType.Adaptive4Numbers;
            popup.timerController = timer;
        });
}
