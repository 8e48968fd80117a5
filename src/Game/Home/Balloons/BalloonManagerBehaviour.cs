using Harbinet.Economy;

namespace BalloonSystem;

/// <summary>The one view of the <see cref="BalloonManager"/>: places, fills and closes the balloon, and lights its element.</summary>
public sealed class BalloonManagerBehaviour : Component
{
    public const string DEFAULT_SORTING_LAYER = "Toast";
    public const int DEFAULT_SORTING_ORDER = 5000;

    const float Darkness = 0.6f;

    /// <summary>Text without a width of its own wraps here.</summary>
    const float WidestText = 860;

    Canvas balloonCanvas = null!;
    BalloonBody body = null!;
    TextLabel mainText = null!;
    LayoutElement balloonTextLayout = null!;
    SceneObject confirmButton = null!;
    TextLabel buttonText = null!;
    Transform prizesGrid = null!;
    Image backgroundEnhancer = null!;
    ObjectEnhancer enhancer = null!;

    BalloonParams? shown;
    Vector3 followed;
    (int, int) window;
    INavigationSystem? navigation;

    internal static BalloonManagerBehaviour? Current { get; private set; }

    public bool IsOpen => shown is not null;

    /// <summary>Makes the view on a canvas of its own.</summary>
    public static SceneObject Build()
    {
        var layer = ScreenScene.BuildCanvas("Balloons", DEFAULT_SORTING_ORDER, Area());
        layer.GetComponent<Canvas>()!.SortingLayerName = DEFAULT_SORTING_LAYER;
        layer.AddComponent<BalloonManagerBehaviour>(static view => view.Transform.Build(
            Fill(Theme.Scrim).Named("darkness").With<ObjectEnhancer>().Out<ObjectEnhancer>(it => view.enhancer = it)
                .Out<Image>(it => (view.backgroundEnhancer, it.RaycastTarget) = (it, true)).Hidden(),
            BalloonBody.Build(
                    Text("", wrap: true).With<LayoutElement>().Out<LayoutElement>(it => view.balloonTextLayout = it)
                        .Out<TextLabel>(it => (view.mainText, it.AutoSize, it.Overflow) = (it, false, TextOverflow.Overflow)),
                    Column(8).Named("prizes").Do(built => view.prizesGrid = built.Transform),
                    SunButton("", view.CloseBalloon, size: 36).AsSwitch().Named("confirm").Layout(300, 92)
                        .Do(built => view.confirmButton = built).Out<TextLabel>(it => view.buttonText = it))
                .Out<BalloonBody>(it => view.body = it).With<Canvas>()
                .Out<Canvas>(it => view.balloonCanvas = it).With<GraphicRaycaster>()));
        return layer;
    }

    public void Show(BalloonParams balloon)
    {
        ResetData();
        var prizes = balloon.PrizeContainer?.Prizes ?? [];
        if (!balloon.Transform.IsPresent() || string.IsNullOrEmpty(balloon.Text) && prizes.Count == 0)
            return;
        shown = balloon;
        ShowText(balloon);
        ShowPrizes(prizes, balloon.ForceInLinePrizes);
        confirmButton.SetActive(
            balloon.ClosureType.HasFlag(ClosureType.FromConfirmButton) && !string.IsNullOrEmpty(balloon.ButtonLocalizationKey));
        buttonText.Text = balloon.ButtonLocalizationKey?.GetLocalization() ?? "";
        balloonCanvas.OverrideSorting = balloon.SortingLayer != DEFAULT_SORTING_LAYER;
        (balloonCanvas.SortingLayerName, balloonCanvas.SortingOrder) = (balloon.SortingLayer, balloon.SortingOrder);

        TakeSide(balloon);
        body.Enter();
        if (balloon.EnhanceTarget.IsPresent())
            Light(balloon.EnhanceTarget.SceneObject);
        if (balloon.ClosureType.HasFlag(ClosureType.Automatic))
            Tweens.Call(balloon.ShowDuration, CloseBalloon).SetTarget(this);
    }

    public void CloseBalloon() => CloseBalloon(immediate: false);

    /// <param name="immediate">Without motion, and without the balloon's callback.</param>
    public void CloseBalloon(bool immediate)
    {
        if (immediate || shown is not { } balloon)
        {
            ResetData();
            return;
        }

        Tweens.Kill(this);
        if (balloon.DisenchantOnClosure && backgroundEnhancer.SceneObject.ActiveSelf)
        {
            Tweens.Kill(backgroundEnhancer);
            backgroundEnhancer.TweenFade(0, body.fadeExitAnimParams.duration);
        }

        body.Exit(() =>
        {
            ResetData();
            balloon.CloseCallback?.Invoke();
        });
    }

    public void CloseBalloonOnSceneChanged() => CloseBalloon(immediate: true);

    public void ResetData()
    {
        body.Stop();
        Tweens.Kill(this);
        Tweens.Kill(backgroundEnhancer);
        if (shown is { DisenchantOnClosure: true, EnhanceTarget.SceneObject: { } lit } && enhancer.HasEnhanced(lit))
            enhancer.Unenhance(lit);
        backgroundEnhancer.SceneObject.SetActive(false);
        body.SceneObject.SetActive(false);
        prizesGrid.Clear();
        shown = null;
    }

    protected override void OnEnable()
    {
        Current = this;
        BalloonManager.OnShow += Show;
        BalloonManager.OnHide += CloseBalloon;
        EventSystem.PointerPressed += OnPointerPressed;
        navigation = ServiceLocator.NavigationSystem;
        navigation.OnBeforeLoad += CloseBalloonOnSceneChanged;
    }

    protected override void OnDisable()
    {
        Current = null;
        BalloonManager.OnShow -= Show;
        BalloonManager.OnHide -= CloseBalloon;
        EventSystem.PointerPressed -= OnPointerPressed;
        navigation!.OnBeforeLoad -= CloseBalloonOnSceneChanged;
    }

    protected override void OnLateUpdate()
    {
        if (shown is not null && window != (Screen.Width, Screen.Height) && shown.Transform.IsPresent())
            TakeSide(shown);
        else if (shown is { FollowTransform: true } && shown.Transform.IsPresent() && shown.Transform.Position != followed)
            Place(shown);
    }

    void OnPointerPressed(PointerEvent press)
    {
        // Of a double click, the first half has opened it.
        if (shown is not null && shown.ClosureType.HasFlag(ClosureType.FromAnyInput) && !press.IsSecondHalf)
            CloseBalloon();
    }

    void TakeSide(BalloonParams balloon)
    {
        window = (Screen.Width, Screen.Height);
        balloon.FindSide?.Invoke(balloon);
        balloonTextLayout.PreferredWidth =
            balloon.BalloonWidth > 0 ? balloon.BalloonWidth : MathF.Min(mainText.PreferredWidth + 1, WidestText);
        body.Open(balloon.Orientation, balloon.TrianglePercentagePosition);
        Place(balloon);
    }

    void Place(BalloonParams balloon)
    {
        body.Transform.Position = followed = balloon.Transform!.Position;
        body.RectTransform.AnchoredPosition += balloon.Offset;
        body.StayInside(RectTransform);
    }

    void ShowText(BalloonParams balloon)
    {
        mainText.SceneObject.SetActive(!string.IsNullOrEmpty(balloon.Text));
        (mainText.Text, mainText.FontSize, mainText.SpriteAsset) = (balloon.Text ?? "", (int)balloon.TextSize, balloon.SpriteAsset);
    }

    void ShowPrizes(IReadOnlyList<Prize> prizes, bool inOneRow)
    {
        prizesGrid.SceneObject.SetActive(prizes.Count > 0);
        BalloonPrizeRaw? row = null;
        foreach (var prize in prizes)
        {
            if (row is null || !inOneRow && !row.HasSpace(prize.Text))
                row = BalloonPrizeRaw.Build()(prizesGrid).GetComponent<BalloonPrizeRaw>()!;
            row.SetPrize(prize);
        }
    }

    void Light(SceneObject element)
    {
        backgroundEnhancer.SceneObject.SetActive(true);
        backgroundEnhancer.Color = Theme.Scrim.WithAlpha(0);
        backgroundEnhancer.TweenFade(Darkness, 0.15);
        if (!enhancer.HasEnhanced(element))
            enhancer.Enhance(element);
    }
}
