using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Harbinet.Home;

/// <summary>One news item: a picture with its title that unfolds into the text and a button.</summary>
public sealed class NewsContainer : Component
{
    public const float PunchingDuration = 0.3f;

    const float ClosedHeight = 250;
    const float ExpandedHeight = 650;

    RawImage newsImage = null!;
    SceneObject defaultImage = null!;
    CanvasGroup titleBand = null!, newsSection = null!;
    TextLabel newsTitle = null!, newsDescription = null!, buttonText = null!;
    Transform arrowImage = null!;
    SceneObject unseenMark = null!;
    Button button = null!;
    PurchaseButtonV2? purchaseButton;
    Action<NewsContainer, int> _onClicked = null!;
    int _newsIndex;
    bool _expanded;

    public News NewsInfo { get; private set; } = null!;
    public bool LoadedImage { get; private set; }
    public bool LoadedRedeemable { get; private set; }
    public bool IsUnfolded => _expanded;

    public float Height => GetComponent<LayoutElement>()!.PreferredHeight;

    /// <summary>Told in every frame of folding and unfolding.</summary>
    public Action? Resized { get; set; }

    public static Element Build() => Area().Layout(height: ClosedHeight).Scaled(0).With<NewsContainer>(static it => it.Transform.Build(
        Picture("ui/plate-dark").Inset(3).With<Mask>().Containing(
            Window(
                Covering(Picture("home/news-default")).Do(built => it.defaultImage = built),
                Covering(Area().With<RawImage>(image => (it.newsImage, image.RaycastTarget, image.Enabled) = (image, false, false)))
            ).Top(320),
            Kit.Fill(Theme.Night.WithAlpha(0.82f)).Top(76, ClosedHeight - 80).With<CanvasGroup>(band => it.titleBand = band).Containing(
                WhiteText("", 36, align: TextAlignment.CapitalLeft).Fill(30, 4, 90, 0).Out<TextLabel>(label => it.newsTitle = label))),
        Picture("ui/picture-frame").Fill(),
        Window(
            Area(
                Text("", 31, Color.White, align: TextAlignment.UpperLeft, wrap: true)
                    .Named("description").Out<TextLabel>(label => it.newsDescription = label),
                SunButton("", it.Navigate, size: 38).Named("act").Size(440, 100).At(new Vector2(0.5f, 0), 0, 50)
                    .Out<Button>(button => it.button = button).Out<TextLabel>(label => it.buttonText = label)
            ).Top(ExpandedHeight - 370, 340, 30).Hidden().With<CanvasGroup>(section => (it.newsSection, section.Alpha) = (section, 0))),
        RoundButton("cream", "glyphs/back", it.OnNewsClicked, 60).At(Vector2.One, -52, 44 - ClosedHeight)
            .Do(built => (it.arrowImage = built.Find("Face")!.Transform.GetChild(0)).LocalRotation = 90),
        Badge("!").At(Vector2.One, -40, -38).Do(built => it.unseenMark = built)
    )).Pressable<NewsContainer>(static card => card.OnNewsClicked()).AsSwitch();

    public void Fill(News news, Action<NewsContainer, int> onClicked, int index)
    {
        (NewsInfo, _onClicked, _newsIndex, Name) = (news, onClicked, index, $"news-{news.id}");
        (newsTitle.Text, buttonText.Text) = (news.TitleKey, news.ButtonKey);
        newsDescription.Text = $"<color=#FFD800>{news.TitleKey.ToUpperInvariant()}</color><br>{news.DescriptionKey}";
        var hasButton = !string.IsNullOrEmpty(news.navigationScene) || !string.IsNullOrEmpty(news.externalLink)
            || news.ButtonKey != "" && news.HasRedeemablePurchasable;
        button.SceneObject.SetActive(hasButton);
        newsDescription.RectTransform.Stretch(bottom: hasButton ? 112 : 0);
        unseenMark.SetActive(!news.Seen);
        LoadedRedeemable = !news.HasRedeemablePurchasable;
        if (news.HasRedeemablePurchasable)
            Offer(news.purchasableId!);
    }

    /// <summary>A picture that can't be had leaves the plain one.</summary>
    public async Task DownloadImage()
    {
        if (!string.IsNullOrEmpty(NewsInfo.imageId) && Services.GetIfRegistered<IAssetLoader>() is { } loader)
        {
            var address = News.ImageAddress(ServiceLocator.AssetBundleManager.GetEnvironmentAddress(forLiveEnv: true),
                Uri.EscapeDataString(NewsInfo.ImageIn(ServiceLocator.PhraseLocalization.TwoLetterISOLanguageName)));
            if (await loader.LoadAssetAsync<Texture>(address).Settled() is { } picture && !IsDestroyed)
            {
                (newsImage.Texture, newsImage.Enabled) = (picture, true);
                newsImage.GetComponent<AspectRatioFitter>()!.AspectRatio = (float)picture.Width / picture.Height;
                defaultImage.SetActive(false);
            }
        }

        LoadedImage = true;
    }

    public void ShowNews()
    {
        Transform.LocalScale = new Vector3(0.9f, 0.9f, 1);
        Transform.TweenScale(1, PunchingDuration).SetEase(Ease.OutBack);
    }

    /// <summary>Every click counts as a view, also the one that closes. A present keeps its mark until it is collected.</summary>
    public void OnNewsClicked()
    {
        if (purchaseButton is null)
            MarkSeen();
        Unfold(!_expanded);
        _onClicked(this, _newsIndex);
    }

    void MarkSeen()
    {
        NewsInfo.Seen = true;
        unseenMark.SetActive(false);
    }

    public void CloseNews()
    {
        if (_expanded)
            Unfold(false);
    }

    public void Navigate()
    {
        if (purchaseButton is not null)
        {
            purchaseButton.Purchase(ignoreWaitTime: true, amount: 1);
        }
        else if (!string.IsNullOrEmpty(NewsInfo.navigationScene))
        {
            ServiceLocator.NavigationSystem.NavigateImmediate(NewsInfo.navigationScene);
        }
        else if (!string.IsNullOrEmpty(NewsInfo.externalLink))
        {
            AppLinks.OpenPage(NewsInfo.externalLink);
        }
    }

    /// <summary>The button holds the gains back from the start of the purchase, and lets them go if it fails.</summary>
    void Offer(string purchasable) => purchaseButton = new SceneObject("purchase", Transform).AddComponent<PurchaseButtonV2>(it =>
    {
        (it.purchasableId, it.animateCurrency, it.turnOffIfNotAvailable) = (purchasable, false, false);
        (it.defaultSuccessToastKey, it.customSuccessToastKey) = (false, "");
        it.OnPurchasableUpdated += OnPurchaseUpdated;
        it.OnPurchaseStart += () => button.Interactable = false;
        it.OnPurchaseSuccess += OnPurchaseSuccess;
        it.OnPurchaseFail += OnPurchaseFailed;
    });

    void OnPurchaseUpdated(PurchasableInstance purchasable)
    {
        SceneObject.SetActive(purchasable.IsAvailable());
        // Collected just now, or by another device.
        if (!purchasable.IsAvailable() && !NewsInfo.Seen)
            MarkSeen();
        LoadedRedeemable = true;
    }

    static void OnPurchaseSuccess(TransactionResult result)
    {
        if (result is not { success: true, rewards.Length: > 0 })
        {
            ServiceLocator.CgaController.Wait = false;
            return;
        }

        var gift = new ChestDataConfig { containerType = ContainerType.Gift };
        ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName,
            new ChestV2Context(gift, new PrizeContainer(result.rewards)) { AfterRedeemDestSceneName = HomePanelController.SceneName });
    }

    void OnPurchaseFailed(Exception error)
    {
        ServiceLocator.CgaController.Wait = false;
        button.Interactable = true;
    }

    void Unfold(bool isOpen)
    {
        const float half = PunchingDuration / 2;
        var slot = GetComponent<LayoutElement>()!;
        _expanded = isOpen;
        Tweens.Kill(this);
        newsSection.SceneObject.SetActive(true);
        titleBand.TweenFade(isOpen ? 0 : 1, half).SetTarget(this);
        arrowImage.TweenRotation(isOpen ? 270 : 90, half).SetTarget(this);
        newsSection.TweenFade(isOpen ? 1 : 0, half).SetDelay(isOpen ? half : 0).SetTarget(this)
            .OnComplete(() => newsSection.SceneObject.SetActive(isOpen));
        Tweens.To(() => Height, Resize, isOpen ? ExpandedHeight : ClosedHeight, PunchingDuration).SetEase(Ease.OutCubic).SetTarget(this);

        void Resize(float height)
        {
            slot.MinHeight = slot.PreferredHeight = height;
            Resized?.Invoke();
        }
    }

    static Element Covering(Element picture) =>
        picture.With<AspectRatioFitter>(static fitter => (fitter.AspectMode, fitter.AspectRatio) = (AspectMode.EnvelopeParent, 2));
}
