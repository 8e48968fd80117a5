namespace Harbinet.Restaurant;

/// <summary>
/// The first visit to the restaurant: the player really buys, opens and staffs the first floor, and cooks its first dish. Nothing
/// of the way is stored. Whoever leaves in the middle finds a tower in which the rest can be done without help.
/// </summary>
public sealed partial class FoodPalaceTutorialPanelController : Component
{
    const float SpeakerScale = 0.95f;

    /// <summary>How long the server may take with what a step waits for.</summary>
    const double Patience = 30;

    public float alphaOverlay = 1;
    public Image[] upperFloors = [], dots = [];
    public Color dotActive = Color.White, dotNotActive = Theme.Muted;
    public SceneObject hand = null!, mainButton = null!, buyFloorPanel = null!, chefStatusLabel = null!, chefCheck = null!;
    public CanvasGroup dialog = null!, overlay = null!, focusFlash = null!, dialogText = null!, chefChoice = null!;
    public TextLabel dialogLabel = null!, floorTitle = null!;

    /// <summary>Its rectangle is what the shade leaves free.</summary>
    public RectTransform focusMask = null!;
    public FocusShade shade = null!;

    public FloorBackground background = null!;
    public FloorTimer timer = null!;
    public FloorUnderConstruction underConstruction = null!;
    public FloorRecipeReady recipeReady = null!;
    public FloorRedeemProduct redeem = null!;
    public FloorAnimator floorAnimator = null!;
    public BasementCell basement = null!;

    public Transform chefStart = null!, dialogChefSocket = null!;
    public Button buildFloorButton = null!, activateButton = null!, chefChooseButton = null!, startRecipeButton = null!;
    public Button chefPictureButton = null!, moveChefButton = null!, redeemButton = null!;
    public RectTransform dialog0Transform = null!, dialog1Transform = null!, dialog2Transform = null!, dialog3Transform = null!;

    /// <summary>The dish and its time.</summary>
    public RectTransform preparationSpot = null!;

    public FloorChefButton chefPicture = null!;
    public Vector2 startPreparationScale = new(4, 2);

    int currentStep;

    /// <summary>What the first floor brings is shown when there is time to look at it.</summary>
    CounterHold? hold;

    GenericCharacterAnimator? genericChef;
    RectTransform? portraitPlace, landscapePlace, focusTarget, handPlace;

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    static CurrencyGainedAnimationsController Gains => ServiceLocator.CgaController;

    static Floor? FirstFloor => Palace.GetFloor(0);

    TimerController CountDown => timer.GetComponent<TimerController>()!;

    public void ProceedToStep(int step)
    {
        currentStep = step;
        var steps = step switch
        {
            0 => Introduce(),
            1 => Explain(1),
            2 => Explain(2),
            3 => OfferFloor(),
            4 => Build(),
            5 => OfferOpening(),
            6 => Open(),
            7 => OfferCook(),
            8 => ChooseCook(),
            9 => CookArrives(),
            10 => OfferDish(),
            11 => End(),
            _ => null,
        };
        if (steps is not null)
            StartRoutine(steps);
    }

    public void ProceedToNextStep() => ProceedToStep(currentStep + 1);

    /// <summary>Without places only the words change.</summary>
    public void SetDialogText(string key, RectTransform? pTarget = null, RectTransform? lTarget = null)
    {
        if (pTarget is null || lTarget is null)
        {
            dialogText.TweenFade(0, 0.25).OnComplete(() =>
            {
                dialogLabel.Text = key.GetLocalization();
                dialogText.TweenFade(1, 0.25);
            });
            return;
        }

        (portraitPlace, landscapePlace) = (pTarget, lTarget);
        dialog.TweenFade(0, 0.25).OnComplete(() =>
        {
            PutDialog(OrientationManager.IsCurrentOrientationPortrait);
            dialogLabel.Text = key.GetLocalization();
            dialog.TweenFade(1, 0.25);
        });
    }

    /// <summary>Lights one thing and darkens the rest; then the hand points at it.</summary>
    /// <param name="focusScale">How much larger than the thing the light begins and, half of that, ends.</param>
    public void FocusTo(
        RectTransform target, RectTransform? handTarget = null, Action? afterAnimationAction = null, Vector2 focusScale = default)
    {
        Tweens.Kill(focusMask);
        Tweens.Kill(focusFlash);
        hand.SetActive(false);
        (focusTarget, handPlace) = (target, handTarget);
        focusMask.SceneObject.SetActive(true);
        PutFocus();
        var (from, to) = focusScale == Vector2.Zero ? (new Vector2(2), Vector2.One) : (focusScale, focusScale / 2);
        focusMask.LocalScale = new Vector3(from, 0);
        focusMask.TweenScale(new Vector3(to, 1), 1);
        focusFlash.SceneObject.SetActive(true);
        focusFlash.Alpha = alphaOverlay;
        focusFlash.TweenFade(0, 1).OnComplete(() =>
        {
            focusFlash.SceneObject.SetActive(false);
            if (handTarget is null)
                return;
            hand.SetActive(true);
            PutHand();
            afterAnimationAction?.Invoke();
        });
    }

    protected override void OnEnable()
    {
        hold = Gains.Hold(this);
        OrientationManager.OrientationChangedOneFrameAgo += OrientationChanged;
    }

    protected override void OnStart() => ProceedToStep(0);

    /// <summary>Whoever leaves early must not leave the counters waiting.</summary>
    protected override void OnDisable()
    {
        OrientationManager.OrientationChangedOneFrameAgo -= OrientationChanged;
        hold?.Release();
    }

    /// <summary>The tower moves with the window, and the light with it.</summary>
    protected override void OnLateUpdate()
    {
        if (focusMask.SceneObject.ActiveSelf)
            PutFocus();
        if (hand.ActiveSelf)
            PutHand();
    }

    void OrientationChanged(object? sender, OrientationChangedEventArgs change) =>
        PutDialog(change.newOrientation == DisplayOrientation.Portrait);

    void PutDialog(bool isPortrait)
    {
        if ((isPortrait ? portraitPlace : landscapePlace) is not { } place)
            return;
        dialog.Transform.Position = place.Position;
        dialog.Transform.LocalScale = place.LocalScale;
    }

    void PutFocus()
    {
        if (focusTarget is not { IsDestroyed: false } target)
            return;
        var parent = focusMask.Parent!;
        var (min, max) = (parent.InverseTransformPoint(target.TransformPoint(target.Rect.Min)),
            parent.InverseTransformPoint(target.TransformPoint(target.Rect.Max)));
        focusMask.SizeDelta = max - min + new Vector2(36);
        focusMask.LocalPosition = new Vector3((min + max) / 2, 0);
    }

    void PutHand()
    {
        if (handPlace is { IsDestroyed: false } place)
            hand.Transform.Position =
                new Vector3(place.TransformPoint(new Vector2(place.Rect.Center.X + place.Rect.Width / 4, place.Rect.YMin)), 0);
    }
}

/// <summary>Darkens the screen around what is in focus, which alone can be pressed.</summary>
public sealed class FocusShade : Graphic
{
    public RectTransform focus = null!;

    Rect hole;

    public override bool IsHit(Vector2 local) => !hole.Contains(local);

    public override void Draw(DrawContext context) => context.FillAround(RectTransform.Rect, hole, 48, Color);

    protected override void OnLateUpdate()
    {
        var now = default(Rect);
        if (focus.SceneObject.ActiveInHierarchy)
            now = Rect.FromMinMax(Here(focus.Rect.Min), Here(focus.Rect.Max));
        if (now == hole)
            return;
        hole = now;
        SetDirty();
    }

    Vector2 Here(Vector2 point) => Transform.InverseTransformPoint(focus.TransformPoint(point));
}
