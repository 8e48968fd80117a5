using Harbinet.Home;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Social;

/// <summary>The choice of a duel's stake: what it pays and costs, between two arrows.</summary>
public sealed class DuelsTableInfoController : Component
{
    const float NoMoreSeconds = 1.5f;
    const float PopTime = 0.16f;

    public RectTransform jackpotContainer = null!;
    public float showDuration = 0.3f, movementDuration = 0.11f;
    public float jackpotStartY = -24, jackpotEndY;
    public Ease infosShowCurve = Ease.OutCubic;
    public CanvasGroup infosCanvasGroup = null!;
    public float jackpotPosition = 180, costPosition = 120;

    /// <summary>Shows the stakes of the mode that the player has picked, as soon as it is seen.</summary>
    public bool autoInitialize;

    public Button lowerButton = null!, higherButton = null!;
    public Color disabledColor = Theme.Dimmed.WithAlpha(0.6f);
    public TextLabel tableJackpot = null!, tableCost = null!;

    GameTable[] Tables = [];
    int _currentTableIndex;
    Sequence? _sequenceMove;

    /// <summary>Nothing where the player has no duel table.</summary>
    public GameTable? CurrentTableSelected => Tables.ElementAtOrDefault(_currentTableIndex);

    public int CurrentTableIndex => _currentTableIndex;

    int MaxIndex => Tables.Length - 1;

    bool LowTableIndexReached => _currentTableIndex < 1;

    bool HighTableIndexReached => _currentTableIndex >= MaxIndex;

    /// <param name="onPaper">Otherwise it lies on a dark plate.</param>
    public static Element Build(bool onPaper, bool autoInitialize = false) => Driven<DuelsTableInfoController>(picker =>
    {
        picker.autoInitialize = autoInitialize;
        var (ink, muted) = onPaper ? (Theme.Ink, Theme.Muted) : (Theme.Sun, Theme.Mist);
        return Area(
            Picture(onPaper ? "ui/well" : "ui/well-dark").Fill(42, 0, 42),
            Window(
                    Text("duel_prize".GetLocalization(), 26, muted).Top(40, 16),
                    Text("", 60, ink, FontWeight.ExtraBold).Named("prize").Height(76)
                        .Out<TextLabel>(label => (picker.tableJackpot, label.MinSize) = (label, 28))
                        .Do(built => picker.jackpotContainer = built.RectTransform!),
                    Text("", 30, onPaper ? Theme.Muted : Color.White).Named("entry").Bottom(44, 18)
                        .Out<TextLabel>(label => picker.tableCost = label))
                .Fill(96, 0, 96).With<CanvasGroup>(group => picker.infosCanvasGroup = group),
            Arrow(picker.OnLowerClicked, isLower: true).Out<Button>(button => picker.lowerButton = button),
            Arrow(picker.OnHigherClicked, isLower: false).Out<Button>(button => picker.higherButton = button));
    });

    public void Initialize(GameMode gameMode, int? tableIndex = null)
    {
        _sequenceMove?.Kill();
        _sequenceMove = new Sequence();
        Tables = ServiceLocator.DuelsDataGetter.GetUnlockedTablesForMode(gameMode);
        _currentTableIndex =
            Math.Clamp(tableIndex ?? ServiceLocator.DuelsDataGetter.FindTableIndexToCenter(gameMode), 0, Math.Max(0, MaxIndex));
        SetupArrows();
        SetupTexts();
        infosCanvasGroup.Alpha = 0;
        jackpotContainer.AnchoredPosition = new(0, jackpotStartY);
        jackpotContainer.TweenAnchorPositionY(jackpotEndY, showDuration).SetEase(infosShowCurve);
        infosCanvasGroup.TweenFade(1, showDuration);
    }

    public void OnLowerClicked()
    {
        if (LowTableIndexReached)
            TellNoMore();
        else
            GoTo(_currentTableIndex - 1, side: -1);
    }

    public void OnHigherClicked()
    {
        if (HighTableIndexReached)
            TellNoMore();
        else
            GoTo(_currentTableIndex + 1, side: 1);
    }

    public void DisableBetButtons() => SetBetButtons(false);

    public void EnableBetButtons() => SetBetButtons(true);

    protected override void OnEnable()
    {
        if (autoInitialize)
            Initialize(SettingsController.Mode);
    }

    static Element Arrow(Action pressed, bool isLower) => RoundButton("cream", "glyphs/back", pressed, Theme.TouchTarget)
        .Do(built => built.Find("Face")!.Transform.LocalRotation = isLower ? 0 : 180)
        .Named(isLower ? "lower" : "higher").At(new Vector2(isLower ? 0 : 1, 0.5f), isLower ? 42 : -42);

    static void TellNoMore() => ToastManager.ShowLocalized("duels_bet_no_available", ToastType.Info, NoMoreSeconds);

    void SetBetButtons(bool areShown)
    {
        lowerButton.SceneObject.SetActive(areShown);
        higherButton.SceneObject.SetActive(areShown);
        if (areShown)
            SetupArrows();
    }

    /// <param name="side">Where the present texts go, as the new ones come from the other side: -1 is the left, 1 the right.</param>
    void GoTo(int index, int side)
    {
        _currentTableIndex = index;
        SetupArrows();
        MoveTexts(side);
    }

    /// <summary>
    /// Below the first table of all there will never be another, nor above the last. Where there is one that the player hasn't opened yet,
    /// the arrow stays and is pale.
    /// </summary>
    void SetupArrows()
    {
        var all = ServiceLocator.GameTableCollection.GetVisible().Where(static table => table.GameMode == SettingsController.Mode)
            .Select(static table => table.DivisionMaterial)
            .Where(static material => material != DivisionMaterial.Default).Distinct().Order().ToList();
        var place = all.IndexOf(CurrentTableSelected?.DivisionMaterial ?? DivisionMaterial.Default);
        Show(lowerButton, place != 0, LowTableIndexReached);
        Show(higherButton, place < 0 || place != all.Count - 1, HighTableIndexReached);
    }

    void Show(Button arrow, bool isShown, bool isLast)
    {
        arrow.TargetGraphic!.Color = isLast ? disabledColor : Color.White;
        if (isShown == arrow.SceneObject.ActiveSelf)
            return;
        Tweens.Kill(arrow.Transform);
        if (isShown)
            arrow.SceneObject.SetActive(true);
        var move = arrow.Transform.TweenScale(isShown ? 1 : 0, movementDuration / 2).SetEase(infosShowCurve);
        if (!isShown)
            move.OnComplete(() => arrow.SceneObject.SetActive(false));
    }

    void SetupTexts()
    {
        tableJackpot.Text = CurrentTableSelected?.GetJackpotText(false, false, 0) ?? "";
        tableCost.Text = CurrentTableSelected is { } table
            ? "duel_entry".GetLocalization(WaitingRoomUI.FormatBet(table))
            : "duel_no_table".GetLocalization();
    }

    void MoveTexts(int side)
    {
        _sequenceMove?.Kill();
        var (prize, cost) = (tableJackpot.RectTransform, tableCost.RectTransform);
        _sequenceMove = new Sequence()
            .Append(prize.TweenAnchorPositionX(side * jackpotPosition, movementDuration).SetEase(infosShowCurve))
            .Join(cost.TweenAnchorPositionX(side * costPosition, movementDuration).SetEase(infosShowCurve))
            .Join(infosCanvasGroup.TweenFade(0, movementDuration))
            .AppendCallback(() =>
            {
                SetupTexts();
                prize.AnchoredPosition = prize.AnchoredPosition with { X = -side * jackpotPosition };
                cost.AnchoredPosition = cost.AnchoredPosition with { X = -side * costPosition };
            })
            .Append(prize.TweenAnchorPositionX(0, movementDuration).SetEase(infosShowCurve))
            .Join(cost.TweenAnchorPositionX(0, movementDuration).SetEase(infosShowCurve))
            .Join(infosCanvasGroup.TweenFade(1, movementDuration))
            .AppendCallback(() =>
            {
                Tweens.Kill(tableJackpot.Transform);
                prize.LocalScale = Vector3.One;
                prize.TweenPunchScale(new Vector3(0.15f, 0.15f, 0), PopTime, vibrations: 0, elasticity: 0);
            });
        _sequenceMove.SetTarget(this);
    }
}
