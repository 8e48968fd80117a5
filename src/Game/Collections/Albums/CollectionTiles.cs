namespace Harbinet.Collections;

static class CollectionStatusExtension
{
    /// <summary>The more important of several flags comes first.</summary>
    static readonly CollectionStatus[] ByWeight =
    [
        CollectionStatus.NotVisible, CollectionStatus.Completed, CollectionStatus.Locked,
        CollectionStatus.Redeemable, CollectionStatus.Redeemed, CollectionStatus.Timed, CollectionStatus.New,
    ];

    /// <summary>The one flag that a tile shows.</summary>
    public static CollectionStatus ToTileStatus(this CollectionStatus flags) => ByWeight.FirstOrDefault(flag => flags.HasFlag(flag));

    /// <summary>How the book looks: its own cover, or that of one that can't be opened yet.</summary>
    public static void ShowBook(this Image bookImage, Image collectionImage, ClientCollection album, CollectionStatus status)
    {
        var isClosed = status is CollectionStatus.NotVisible or CollectionStatus.Locked;
        bookImage.SceneObject.SetActive(isClosed);
        if (isClosed)
            bookImage.Sprite = Sprites.Get(status == CollectionStatus.Locked ? "albums/book-locked" : "albums/book-unknown");
        collectionImage.SceneObject.SetActive(!isClosed);
        collectionImage.Sprite = album.BookSprite;
    }

    internal static Element NewMark() =>
        Picture("ui/badge").Size(152, 50).Named("new").Containing(WhiteText("fun_new".GetLocalization(), 23).Fill(8, 4, 8, 0));

    internal static Element Check() =>
        Picture("ui/score-medal").Size(64, 64).Named("check").Containing(Icon("glyphs/check", 34, Theme.Gain));

    internal static Element Clock() => Picture("ui/round-dark").Size(60, 62).Named("clock").Containing(Icon("glyphs/clock", 32, Theme.Sun));
}

/// <summary>An album on the shelf: its cover, how full it is, and what there is to know of it.</summary>
public sealed class CollectiblesCollectionTemplate : Component
{
    public const float Width = 296, Height = 396;

    public float popupDuration = 0.25f, popupAmount = 0.06f, sliderDuration = 0.6f;
    public Ease popupCurve = Ease.OutQuad;

    TextLabel collectionTitleText = null!, completedText = null!;
    Image bookImage = null!, collectionImage = null!;
    SceneObject glow = null!, newCollection = null!, check = null!, notificationFrame = null!, clock = null!, cwBox = null!;
    Confetti particles = null!;
    BarFillerV2 stickersSlider = null!;
    TimerController cwTimer = null!;
    bool hasCelebrated;
    ClientCollection collection = null!;
    Action<ClientCollection> onCollectionClicked = null!, onTimerEnded = null!;

    public ClientCollection Collection => collection;

    public CollectionStatus Status { get; private set; }

    public static Element Build() => Area().Size(Width, Height).Pressable<CollectiblesCollectionTemplate>(static tile => tile.OnClicked())
    .With<CollectiblesCollectionTemplate>(static it => it.Transform.Build(
        Picture("ui/well").Fill(),
        Picture("ui/well-chosen").Fill().Do(built => it.glow = built),
        Area(
            Picture("albums/book-unknown").Fill().Out<Image>(image => it.bookImage = image),
            Picture("albums/book").Fill().Out<Image>(image => it.collectionImage = image)
        ).Size(204, 258).At(new Vector2(0.5f, 1), 0, -140),
        TimerPill(190).Scaled(0.86f).At(new Vector2(0.5f, 1), 0, -242)
            .Do(built => it.cwBox = built).Out<TimerController>(timer => it.cwTimer = timer),
        Text("", 32, weight: FontWeight.ExtraBold).Top(40, 276, 12).Out<TextLabel>(text => it.collectionTitleText = text),
        ProgressBar(0).Bottom(38, 16, 24).Out<BarFillerV2>(bar => it.stickersSlider = bar)
            .Containing(Text("", 25, weight: FontWeight.ExtraBold)
                .Out<TextLabel>(text => (it.stickersSlider.Text, it.stickersSlider.TextFormat) = (text, "{0} / {1}"))),
        Text("", 26, Theme.Muted, wrap: true).Bottom(64, 4, 14).Out<TextLabel>(text => it.completedText = text),
        CollectionStatusExtension.NewMark().At(Vector2.One, -66, -26).Do(built => it.newCollection = built),
        CollectionStatusExtension.Check().At(Vector2.One, -40, -36).Do(built => it.check = built),
        CollectionStatusExtension.Clock().At(Vector2.One, -40, -36).Do(built => it.clock = built),
        Badge("!").At(Vector2.One, -34, -30).Do(built => it.notificationFrame = built),
        // Above the tiles that come later.
        Area().With<Canvas>(static canvas => (canvas.OverrideSorting, canvas.SortingOrder) = (true, 1))
            .With<Confetti>().Out<Confetti>(confetti => it.particles = confetti)));

    /// <param name="albums">One map for all tiles of a screen.</param>
    public void Fill(IReadOnlyDictionary<string, ClientCollection> albums, string id, Action<ClientCollection> onCollectionClicked,
        Action<ClientCollection> onTimerEnded)
    {
        if (!albums.TryGetValue(id, out var album))
        {
            Destroy(SceneObject);
            return;
        }

        (collection, this.onCollectionClicked, this.onTimerEnded, Name) = (album, onCollectionClicked, onTimerEnded, $"album {id}");
        var flags = album.Status;
        Status = flags.ToTileStatus();
        ShowMarks(flags);
        collectionTitleText.Text = Status == CollectionStatus.NotVisible ? "" : album.LocalizedName;
        completedText.Text = Status switch
        {
            CollectionStatus.NotVisible => "collectables_secret".GetLocalization(),
            CollectionStatus.Locked => "collectables_complete_first".GetLocalization(CurrentName(albums)),
            _ when flags.HasFlag(CollectionStatus.Redeemed) => $"<color=#1F8A54>{"collectables_completed".GetLocalization()}</color>",
            _ => "",
        };
        var hasBar = completedText.Text == "";
        stickersSlider.SceneObject.Transform.Parent!.SceneObject.SetActive(hasBar);
        (stickersSlider.MaxValue, stickersSlider.UnitPerSecondSpeed) =
            (album.TotalStickers, MathF.Max(1, album.DifferentStickersAmount) / sliderDuration);
        if (hasBar)
            stickersSlider.Target = album.DifferentStickersAmount;
    }

    public void OnTimerEnded()
    {
        if (collection.Is(CollectionStatus.Timed))
            onTimerEnded(collection);
    }

    public void Popup()
    {
        Tweens.Kill(Transform);
        Transform.LocalScale = Vector3.One;
        Transform.TweenPunchScale(new Vector3(popupAmount, popupAmount, 0), popupDuration, vibrations: 0, elasticity: 0)
            .SetEase(popupCurve);
    }

    public void DisableParticles() => particles.SceneObject.SetActive(false);

    protected override void OnWakeUp() => cwTimer.OnEndTimer.AddListener(OnTimerEnded);

    static string CurrentName(IReadOnlyDictionary<string, ClientCollection> albums) =>
        albums.Values.FirstOrDefault(static album => album.IsActive)?.LocalizedName ?? "";

    void OnClicked()
    {
        switch (Status)
        {
            case CollectionStatus.NotVisible:
                return;
            case CollectionStatus.Locked:
                var current = ServiceLocator.CollectiblesDataGetter.GetCurrentDivisionCollection();
                ToastManager.Show(
                    current is null ? "" : "collectables_complete_first_error".GetLocalization(current.LocalizedName), ToastType.Key, 4);
                return;
            default:
                Popup();
                onCollectionClicked(collection);
                return;
        }
    }

    void ShowMarks(CollectionStatus flags)
    {
        var (isRedeemed, isRedeemable) = (flags.HasFlag(CollectionStatus.Redeemed), flags.HasFlag(CollectionStatus.Redeemable));
        var isCompleted = Status == CollectionStatus.Completed;
        bookImage.ShowBook(collectionImage, collection, Status);
        newCollection.SetActive(Status == CollectionStatus.New);
        check.SetActive(isCompleted && isRedeemed && !collection.IsResettable);
        glow.SetActive(isCompleted && isRedeemable);
        notificationFrame.SetActive(isCompleted && isRedeemable);
        if (isCompleted && isRedeemable && !hasCelebrated)
            particles.Burst(14, reach: 380);
        hasCelebrated |= isRedeemable;
        var hasTimer = flags.HasFlag(CollectionStatus.Timed) && !isCompleted && Status != CollectionStatus.NotVisible;
        cwBox.SetActive(hasTimer);
        if (hasTimer)
            cwTimer.CountDownTo(collection.VisibilityEndDate);
        clock.SetActive(!hasTimer && collection.IsResettable
            && Status is not (CollectionStatus.New or CollectionStatus.NotVisible or CollectionStatus.Locked) && !isRedeemable);
    }
}

/// <summary>A small album without its bar, for the castle and for a table's popup.</summary>
public sealed class CollectiblesCollectionSoftTemplate : Component
{
    Image bookImage = null!, collectionImage = null!;
    SceneObject glow = null!, newCollection = null!, check = null!, notificationFrame = null!, clock = null!;
    TextLabel collectionName = null!;

    public CollectionStatus Status { get; private set; }

    /// <param name="width">The cover's.</param>
    public static Element Build(float width) =>
        Area().Size(width, width * 380 / 300).With<CollectiblesCollectionSoftTemplate>(it => it.Transform.Build(
            Picture("ui/glow").Inset(-width * 0.2f).Do(built => it.glow = built),
            Picture("albums/book-unknown").Fill().Out<Image>(image => it.bookImage = image),
            Picture("albums/book").Fill().Out<Image>(image => it.collectionImage = image),
            Text("", 30, weight: FontWeight.ExtraBold).Size(width + 80, 40).At(new Vector2(0.5f, 0), 0, -26)
                .Out<TextLabel>(text => it.collectionName = text),
            Area(
                CollectionStatusExtension.NewMark().At(new Vector2(0.5f), -34).Do(built => it.newCollection = built),
                CollectionStatusExtension.Check().At(new Vector2(0.5f)).Do(built => it.check = built),
                CollectionStatusExtension.Clock().At(new Vector2(0.5f)).Do(built => it.clock = built),
                Badge("!").At(new Vector2(0.5f)).Do(built => it.notificationFrame = built)
            ).Size(0, 0).At(Vector2.One, -width * 0.1f, -width * 0.08f).Scaled(width / 180)));

    public void Fill(ClientCollection collection, bool hideRightCorner, bool showName)
    {
        var flags = collection.Status;
        Status = flags.ToTileStatus();
        bookImage.ShowBook(collectionImage, collection, Status);
        collectionName.SceneObject.SetActive(showName);
        collectionName.Text = collection.LocalizedName;
        var (isRedeemed, isRedeemable) = (flags.HasFlag(CollectionStatus.Redeemed), flags.HasFlag(CollectionStatus.Redeemable));
        var isCompleted = Status == CollectionStatus.Completed;
        Show(newCollection, Status == CollectionStatus.New);
        Show(check, isCompleted && isRedeemed);
        Show(notificationFrame, isCompleted && isRedeemable);
        Show(glow, isCompleted && isRedeemable);
        Show(clock, Status == CollectionStatus.Timed
            || collection.IsResettable && !isRedeemed && !isRedeemable
                && Status is not (CollectionStatus.New or CollectionStatus.NotVisible or CollectionStatus.Locked));

        void Show(SceneObject mark, bool isShown) => mark.SetActive(isShown && !hideRightCorner);
    }
}
