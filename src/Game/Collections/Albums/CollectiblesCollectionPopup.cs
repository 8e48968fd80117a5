using Harbinet.Economy;
using Harbinet.Players;

namespace Harbinet.Collections;

public sealed class CollectiblesCollectionPopupSceneController : PopupSceneController
{
    public const string SceneName = "StickerCollectionPopup";

    public CollectiblesCollectionUIController stickerCollectionUiController = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is CollectiblesOpenedContext { collection: var album })
            stickerCollectionUiController.Fill(album);
        else
            Close();
    }

    protected override void OnWakeUp() => stickerCollectionUiController.stickersCollectionTimer.OnEndTimer.AddListener(LeaveOnceOnTop);
}

/// <summary>An open album. The stickers that have come since it was last open are glued in.</summary>
public sealed class CollectiblesCollectionUIController : Component
{
    /// <summary>The place of the last sticker for which the page needn't scroll down.</summary>
    const int LastInSight = 12;

    public float sliderDuration = 0.5f, stickerFillDelay = 0.1f;
    public ScrollRect stickerScrollRect = null!;
    public BarFillerV2 stickersSlider = null!;
    public Button redeemCollectionButton = null!;
    public Transform stickersContainer = null!;

    /// <summary>What the full album pays, beside the bar and beside the button.</summary>
    public Transform[] prizes = [];

    /// <summary>The paper above the pages; gone once the prize has been collected.</summary>
    public SceneObject headerContainer = null!;

    public Image stickerCollectionExample = null!;
    public Image[] looseStickers = [];
    public SceneObject inProgressContainer = null!, redeemPrizeContainer = null!;
    public TextLabel subtitleText = null!, collectionTitleText = null!, collectionInProgressText = null!, stickersAmountText = null!;
    public TextLabel collectionCompletedText = null!, collectionSubtitleText = null!;
    public TimerController stickersCollectionTimer = null!;

    ClientCollection? collection;

    static CollectiblesDataGetter Albums => ServiceLocator.CollectiblesDataGetter;

    public void Fill(ClientCollection album)
    {
        collection = album;
        var (flags, unseen) = (album.Status, Albums.GetChangedCollectiblesInCollection(album.Id));
        var (isTimed, isRedeemed, isRedeemable) =
            (flags.HasFlag(CollectionStatus.Timed), flags.HasFlag(CollectionStatus.Redeemed), flags.HasFlag(CollectionStatus.Redeemable));
        collectionTitleText.Text = album.LocalizedName;
        subtitleText.Text = (album.IsResettable ? "collectables_stickers_subtitle4" : "collectables_stickers_subtitle2").GetLocalization();
        collectionInProgressText.Text = (isTimed ? "collectibles_timed_title" : "collectables_stickers_subtitle").GetLocalization();
        collectionSubtitleText.Text = (isTimed ? "collectibles_timed_subtitle" : "collectables_stickers_subtitle3").GetLocalization();

        headerContainer.SetActive(!isRedeemed);
        collectionCompletedText.SceneObject.SetActive(isRedeemed);
        inProgressContainer.SetActive(!isRedeemable && !isRedeemed);
        redeemPrizeContainer.SetActive(isRedeemable);
        foreach (var row in prizes)
        {
            row.Clear();
            row.Build(PrizeLine.Of(album.CollectionPrizeShortCode, 38, Theme.Gain));
        }

        if (!isRedeemable && !isRedeemed)
            ShowProgress(album, unseen);

        stickersCollectionTimer.Transform.Parent!.SceneObject.SetActive(isTimed || album.IsResettable);
        if (isTimed || album.IsResettable)
            stickersCollectionTimer.CountDownTo(album.NextResetDate);
        stickerCollectionExample.Sprite = album.BookSprite;
        foreach (var (loose, sticker) in looseStickers.Zip(
            album.Collectibles.Values.Where(sticker => sticker.Id != album.BookCollectibleId)))
            loose.Sprite = sticker.Sprite;
        foreach (var (index, sticker) in album.Collectibles.Values.Index())
            StickerElementTemplate.Build()(stickersContainer).GetComponent<StickerElementTemplate>()!
                .Fill(sticker, unseen.Contains(sticker.Id) ? 1 : 0, stickerFillDelay * index, index, OnStickerChanged);
        Albums.SetColletionShown(album.Id);
        album.SetNotNew();
        GetComponentInParent<PopupFrame>()!.FindPlace();
    }

    /// <summary>The paper is as long as the album needs.</summary>
    public float HeightWith(int columns)
    {
        var stickers = collection?.TotalStickers ?? columns;
        var isRedeemed = collection?.Redeemed == true;
        var hasTimer = collection is { IsTemporary: true } or { IsResettable: true };
        return (isRedeemed ? 220 : 320) + (hasTimer ? 74 : 0)
            + (stickers + columns - 1) / columns * (StickerElementTemplate.Size.Y + 18) + 60;
    }

    public void RedeemCollection()
    {
        redeemCollectionButton.Interactable = false;
        PrizeClaim.Run(this, () => Albums.RedeemCollection(collection!.Id),
            static rewards => AlbumPrizes.Open(rewards, 3, "Superior_GiftPack"), () => redeemCollectionButton.Interactable = true);
    }

    public void OnStickerChanged(int index)
    {
        if (index <= LastInSight)
            return;
        Tweens.Kill(stickerScrollRect);
        stickerScrollRect.TweenVerticalNormalizedPosition(0, 0.5);
    }

    /// <summary>The bar starts where it stood before the new stickers.</summary>
    void ShowProgress(ClientCollection album, IReadOnlyList<string> unseen)
    {
        var (now, total) = (album.DifferentStickersAmount, album.TotalStickers);
        var before = album.Collectibles.Values.Count(sticker => sticker.Quantity - (unseen.Contains(sticker.Id) ? 1 : 0) > 0);
        stickersAmountText.Text = Show(before);
        if (now > before)
            stickersAmountText.TweenNumber(before, now, sliderDuration, Show).SetEase(Ease.Linear).SetDelay((now - before) * 0.1 + 0.4);

        string Show(long count)
        {
            stickersSlider.UpdateGraphic(count, total);
            return $"{count} / {total}";
        }
    }
}

[Scene(CollectiblesCollectionPopupSceneController.SceneName)]
sealed class CollectiblesCollectionScene : PopupScene<CollectiblesCollectionPopupSceneController>
{
    const int ColumnsUpright = 4, ColumnsWide = 5;
    const float CoverWidth = 280, Headroom = 330;

    CollectiblesCollectionUIController? shown;

    protected override PopupShape? Shape => ScreenShape.IsLandscape
        ? new(new Vector2(1240, MathF.Min(940, shown?.HeightWith(ColumnsWide) ?? 0)), 60, 250)
        : PopupShape.OfHeight(MathF.Min(1440, shown?.HeightWith(ColumnsUpright) ?? 0), Headroom);

    protected override Element Content(CollectiblesCollectionPopupSceneController popup) =>
        Driven<CollectiblesCollectionUIController>(album => Area(
            Area(
                Picture("ui/rays", Color.White.WithAlpha(0.4f)).Size(1200, 1200).At(new Vector2(0.5f)),
                Loose(album).Turned(14).In(new(0.5f, 0.5f, -210, -20), new(0.5f, 0.5f, -168, -20)),
                Loose(album).Turned(-14).In(new(0.5f, 0.5f, 210, -20), new(0.5f, 0.5f, 168, -20)),
                Picture("albums/book").Size(CoverWidth, CoverWidth * 380 / 300).At(new Vector2(0.5f), 0, 6)
                    .Out<Image>(image => album.stickerCollectionExample = image)
            ).Size(0, 0).In(new(0.5f, 1, 0, 190), new(0, 0.5f, -258, 20, 1.14f)),
            PopupPanel("", popup.Close, false,
                Column(Theme.ButtonGap,
                    Text("", 28, Theme.Muted).Layout(height: 38).Out<TextLabel>(text => album.subtitleText = text),
                    Area(TimerPill(250).At(new Vector2(0.5f)).Out<TimerController>(timer => album.stickersCollectionTimer = timer))
                        .Layout(height: 58),
                    Well(Header(album)).Layout(height: 148).Do(built => album.headerContainer = built),
                    Text("collectables_completed".GetLocalization(), 36, Theme.Gain, FontWeight.ExtraBold)
                        .Layout(height: 48).Out<TextLabel>(text => album.collectionCompletedText = text),
                    Pages(album).Layout(flexibleHeight: 1)
                ).Fill(30, 26, 30, 84)
                    .Do(static column => column.GetComponent<HorizontalOrVerticalLayoutGroup>()!.ChildForceExpandWidth = true)
            ).Do(paper => album.collectionTitleText = paper.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!)
        )).Out<CollectiblesCollectionUIController>(album => popup.stickerCollectionUiController = shown = album);

    static Element Header(CollectiblesCollectionUIController album) => Area(
        Area(
            Text("", 34, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Size(430, 48)
                .At(new Vector2(0, 1), 24, -46, new Vector2(0, 0.5f)).Out<TextLabel>(text => album.collectionInProgressText = text),
            ProgressBar(0).Bottom(44, 22, 24).Out<BarFillerV2>(bar => album.stickersSlider = bar),
            Text("", 28, weight: FontWeight.ExtraBold).Bottom(44, 22, 24).Out<TextLabel>(text => album.stickersAmountText = text),
            Prizes(album, ChildAlignment.MiddleRight).Size(480, 60).At(Vector2.One, -24, -46, new Vector2(1, 0.5f))
        ).Do(built => album.inProgressContainer = built),
        Area(
            Text("", 34, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Size(480, 48)
                .At(new Vector2(0, 1), 24, -46, new Vector2(0, 0.5f)).Out<TextLabel>(text => album.collectionSubtitleText = text),
            Prizes(album, ChildAlignment.MiddleLeft).Size(480, 60).At(Vector2.Zero, 24, 44, new Vector2(0, 0.5f)),
            SunButton("event_collect".GetLocalization(), album.RedeemCollection).Named("collect").Size(330, 108)
                .At(new Vector2(1, 0.5f), -184, 0).Out<Button>(button => album.redeemCollectionButton = button)
        ).Do(built => album.redeemPrizeContainer = built));

    static Element Prizes(CollectiblesCollectionUIController album, ChildAlignment side) => Row(24).Do(built =>
    {
        built.GetComponent<HorizontalOrVerticalLayoutGroup>()!.ChildAlignment = side;
        album.prizes = [.. album.prizes, built.Transform];
    });

    static Element Pages(CollectiblesCollectionUIController album) =>
        ScrollView(Axis.Vertical, 0, Area().With<GridLayoutGroup>(static grid =>
            {
                (grid.CellSize, grid.Spacing) = (StickerElementTemplate.Size, new Vector2(22, 18));
                grid.Constraint = GridConstraint.FixedColumnCount;
                grid.ChildAlignment = ChildAlignment.UpperCenter;
                grid.Padding = new Padding(0, 0, 22, 22);
            })
            .Shaped(static (page, isWide) => page.GetComponent<GridLayoutGroup>()!.ConstraintCount = isWide ? ColumnsWide : ColumnsUpright)
            .Do(built => album.stickersContainer = built.Transform)).Out<ScrollRect>(scroll => album.stickerScrollRect = scroll);

    static Element Loose(CollectiblesCollectionUIController album) => Picture("albums/sticker-frame").Size(172, 206)
        .Out<Image>(image => album.looseStickers = [.. album.looseStickers, image]);
}
