using Harbinet.Ads;
using Harbinet.Economy;

namespace Zivazo;

/// <summary>One chest of the pass: what it holds, how it stands, and the button that collects it or opens its lock with a video.</summary>
public sealed class MonthlyPassChest : Component
{
    const float ButtonHeight = 74;

    static readonly Color LaterColor = new(0.75f, 0.75f, 0.75f);

    public Image lane = null!, chestImage = null!;

    /// <summary>The first thing in an ultra chest that holds several.</summary>
    public Image prizeSmall = null!;

    public TextLabel amountDescriptionText = null!;
    public SceneObject chestLock = null!, chestCheck = null!, glow = null!, rays = null!;
    public Transform redeemButtonContainer = null!;
    public CanvasGroup content = null!;

    Action<MonthlyPassChest> _onChestButtonPressed = null!, _onChestImagePressed = null!, onUnblocked = null!;
    MonthlyPassStepClientData _step = null!;
    VideoRewardButton? video;

    public MonthlyPassChestType ChestType { get; private set; }

    public RewardAmount[] Rewards { get; private set; } = [];

    /// <summary>A video would open the lock.</summary>
    public bool IsFreeChestUnblock { get; private set; }

    public bool IsRedeemed => _step.ChestIs(ChestType, MonthlyPassChestStatus.Redeemed);

    public Sprite? ChestSprite => chestImage.Sprite;

    public string ChestSpecialText =>
        _step.ChestType switch { "amethyst" => "amethyst_chest", "diamond" => "diamond_chest", _ => "emerald_chest" };

    /// <summary>The tier of its look, closed and open: some steps have great chests, the others those of their tracks.</summary>
    public int GetChestIndex() => _step.ChestType switch
    {
        "emerald" => 6,
        "amethyst" => 7,
        "diamond" => 8,
        _ => ChestType switch { MonthlyPassChestType.Free => 0, MonthlyPassChestType.Paid => 3, _ => 9 },
    };

    public static Element Build(MonthlyPassChestType chest) => Driven<MonthlyPassChest>(it => Area(
            Around("ui/glow-key").Hidden().Do(built => it.glow = built),
            Picture($"pass/lane-{NameOf(chest)}").Fill().Out<Image>(lane => it.lane = lane),
            Window(Picture("ui/rays", Theme.Sun.WithAlpha(0.34f)).Size(460, 460).At(new Vector2(0.5f, 0.6f), pivot: new Vector2(0.5f)))
                .Inset(12).Hidden().Do(built => it.rays = built),
            Area(
                Area().With<Image>(image => (it.chestImage, image.PreserveAspect, image.RaycastTarget) = (image, true, false)),
                Area().Size(64, 64).At(new Vector2(0, 0), 50, 50)
                    .With<Image>(image => (it.prizeSmall, image.PreserveAspect, image.RaycastTarget) = (image, true, false)),
                WhiteText("", 34, shadow: Theme.Night).Out<TextLabel>(text => it.amountDescriptionText = text)
            ).With<CanvasGroup>(group => it.content = group),
            Icon("icons/lock", 56).At(Vector2.One, -38, -40).Do(built => it.chestLock = built),
            Icon("ui/step-done", 56).At(Vector2.One, -38, -40).Do(built => it.chestCheck = built),
            Area().Do(built => it.redeemButtonContainer = built.Transform)))
        .Do(built => built.GetComponent<MonthlyPassChest>()!.ChestType = chest)
        .Pressable<MonthlyPassChest>(static it => it.OnChestImagePressed()).AsGround();

    public static string NameOf(MonthlyPassChestType chest) => chest switch
    {
        MonthlyPassChestType.Free => "free",
        MonthlyPassChestType.Paid => "gold",
        _ => "ultra",
    };

    /// <param name="onButton">Collects it.</param>
    /// <param name="onImage">Shows what is in it.</param>
    /// <param name="onUnblock">The video that opens its lock has been watched.</param>
    public void Fill(
        RewardAmount[] rewards, MonthlyPassStepClientData step, Action<MonthlyPassChest> onButton, Action<MonthlyPassChest> onImage,
        Action<MonthlyPassChest> onUnblock)
    {
        Rewards = rewards;
        _step = step;
        _onChestButtonPressed = onButton;
        _onChestImagePressed = onImage;
        onUnblocked = onUnblock;
        IsFreeChestUnblock = ChestType == MonthlyPassChestType.Free && step.IsFreeStepUnblockable;
        ShowContent();
        ShowState();
    }

    public void OnChestButtonPressed()
    {
        if (IsFreeChestUnblock)
            WatchVideo();
        else if (_step.ChestIs(ChestType, MonthlyPassChestStatus.Open))
            _onChestButtonPressed(this);
    }

    /// <summary>The whole lane takes the tap.</summary>
    public void OnChestImagePressed()
    {
        if (IsFreeChestUnblock || _step.ChestIs(ChestType, MonthlyPassChestStatus.Open))
            OnChestButtonPressed();
        else if (!_step.ChestIs(ChestType, MonthlyPassChestStatus.Redeemed))
            _onChestImagePressed(this);
    }

    void WatchVideo()
    {
        // One for all taps: each further one would ask for the unblocking again.
        video ??= SceneObject.AddComponent<VideoRewardButton>(it =>
        {
            it.videoType = VideoType.Custom;
            it.VideoCompleted += () => onUnblocked(this);
        });
        video.ShowAdv(VideoType.MonthlyPassUnblockFreeChest, null);
    }

    /// <summary>A single prize is shown itself, several in a chest.</summary>
    void ShowContent()
    {
        var prizes = new PrizeContainer(Rewards).Prizes;
        var single = prizes is [var only] ? only : null;
        chestImage.Sprite = single?.Sprite
            ?? ServiceLocator.NewChestsManager.GetStaticSprite(ContainerType.Chest, GetChestIndex(), ChestBundleType.Division);
        prizeSmall.SceneObject.SetActive(ChestType == MonthlyPassChestType.Extra && single is null && prizes.Count > 0);
        if (prizeSmall.SceneObject.ActiveSelf)
            prizeSmall.Sprite = prizes[0].Sprite;
        amountDescriptionText.Text = single is null ? "" : CoreEngineFormatter.FormatNumber(single.Amount);
        var hasButton = IsFreeChestUnblock || _step.ChestIs(ChestType, MonthlyPassChestStatus.Open);
        if (single is null)
            Place(chestImage.RectTransform, new(0, hasButton ? 0.4f : 0.06f), new(1, 0.97f));
        else if (hasButton)
        {
            // Side by side in the middle, however wide the lane is.
            Place(chestImage.RectTransform, new(0.5f, 0.46f), new(0.5f, 0.94f), -127, 12);
            Place(amountDescriptionText.RectTransform, new(0.5f, 0.46f), new(0.5f, 0.94f), 6, 133);
        }
        else
        {
            Place(chestImage.RectTransform, new(0, 0.36f), new(1, 0.92f));
            Place(amountDescriptionText.RectTransform, new(0.05f, 0.08f), new(0.95f, 0.34f));
        }
    }

    void ShowState()
    {
        bool Is(MonthlyPassChestStatus state) => _step.ChestIs(ChestType, state);
        var (isRedeemed, isOpen) = (Is(MonthlyPassChestStatus.Redeemed), Is(MonthlyPassChestStatus.Open));
        var isLocked = !IsFreeChestUnblock && !isRedeemed
            && (Is(MonthlyPassChestStatus.TimeLocked) || Is(MonthlyPassChestStatus.PaidLocked));
        chestLock.SetActive(isLocked);
        chestCheck.SetActive(isRedeemed);
        glow.SetActive(isOpen);
        rays.SetActive(isOpen);
        content.Alpha = isRedeemed ? 0.45f : 1;
        lane.Color = isRedeemed ? Color.White.WithAlpha(0.45f)
            : !isOpen && !IsFreeChestUnblock && Is(MonthlyPassChestStatus.Closed) ? LaterColor : Color.White;
        redeemButtonContainer.Clear();
        if (isOpen)
            redeemButtonContainer.Build(SunButton("pass_collect".GetLocalization(), OnChestButtonPressed, size: 32).OnlyByClick()
                .Named($"collect-{NameOf(ChestType)}-{_step.StepIndex + 1}").Bottom(ButtonHeight, 18, 22));
        else if (IsFreeChestUnblock)
            redeemButtonContainer.Build(TealButton("unBlock".GetLocalization(), OnChestButtonPressed, "icons/video", size: 30)
                .WithTicketSign().Named("unblock").Bottom(ButtonHeight, 18, 22));
        else
            return;
        redeemButtonContainer.LocalScale = new Vector3(0.6f, 0.6f, 1);
        redeemButtonContainer.TweenScale(1, 0.3).SetEase(Ease.OutBack);
    }

    static void Place(RectTransform part, Vector2 from, Vector2 to, float left = 0, float right = 0)
    {
        part.AnchorMin = from;
        part.AnchorMax = to;
        part.OffsetMin = new Vector2(left, 0);
        part.OffsetMax = new Vector2(right, 0);
    }
}
