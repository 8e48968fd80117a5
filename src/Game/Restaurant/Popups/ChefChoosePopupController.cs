using Harbinet.Store.Backend;

namespace Harbinet.Restaurant;

/// <summary>Names the floor that needs a cook.</summary>
public sealed class ChooseChefData : ISceneContext
{
    public string floorId = "";
}

/// <summary>Finds a cook for a floor: one who has nothing to do elsewhere moves there, or a new one is hired.</summary>
public sealed class ChefChoosePopupController : PopupSceneController
{
    const double Seconds = 0.15;
    const float SmallScale = 0.5f;

    public ScrollRect scroll = null!;
    public Button confirmButton = null!;
    public BuyChefFakePopupController buyChefPopup = null!;
    public PurchaseButtonV2 moveButton = null!;
    public CanvasGroup popupGroup = null!;
    public SceneObject mainContainer = null!;
    public TextLabel question = null!;
    public Ease popUpCurve = Ease.OutBack, popDownCurve = Ease.InCubic;

    readonly StringEvent chefChosenIdEvent = new(), chefSelectedEvent = new();

    List<ChooseChefx4Cell> cells = [];
    string? fromFloorId;
    string toFloorId = "";

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    public override void SetContext(ISceneContext? sceneContext)
    {
        // With all cooks hired there is no next one to name.
        var canBuy = Palace.OwnedCooks < Palace.MaxCooks;
        Log.Info($"Can buy {canBuy} vg {(canBuy ? Palace.BuyCookVG : "")}");
        base.SetContext(sceneContext);
        toFloorId = (sceneContext as ChooseChefData)?.floorId ?? "";
        question.Text = "food_palace_choose_chef_for".GetLocalization(Palace.GetFloor(toFloorId)?.nameKey.GetLocalization() ?? "");
        ConfigureGraphics();
    }

    public void ConfigureGraphics()
    {
        scroll.Content!.Clear();
        cells = [];
        var groups = Palace.GetFloors().Where(static floor => floor.hasChef).Chunk(ChooseChefx4Cell.Places).ToArray();
        foreach (var group in groups)
            AddRow([.. group.OrderBy(static floor => floor.orderInBuilding)], addBuyableChef: group.Length < ChooseChefx4Cell.Places);
        if (groups is [] || groups[^1].Length == ChooseChefx4Cell.Places)
            AddRow(null, addBuyableChef: true);
        if (groups.Length <= 1)
            AddRow(null, addBuyableChef: false);
        LayoutRebuilder.ForceRebuildImmediate(scroll.Content!);
        UpdateRows();
        SetSelectedChef("");
        moveButton.PurchasableId = Palace.VgMoveCook(toFloorId);
        scroll.VerticalNormalizedPosition = 0;
        scroll.TweenVerticalNormalizedPosition(1, 0.25).SetDelay(0.5).SetEase(Ease.OutQuad);
    }

    public void SetSelectedChef(string chefId)
    {
        confirmButton.Interactable = !string.IsNullOrEmpty(chefId);
        fromFloorId = chefId;
    }

    public void OnChefMovedSuccess()
    {
        if (fromFloorId is not { Length: > 0 } from)
            return;
        var to = toFloorId;
        Palace.MoveCook(from, to, () => ServiceLocator.NavigationSystem.NavigateImmediate(
            FoodPalacePanelScene.SceneName, new FoodPalacePanelContext { fromFloor = from, toFloor = to }));
    }

    public void AnimateEnter()
    {
        mainContainer.SetActive(true);
        Animate(mainContainer, popupGroup, isComing: true, popUpCurve);
        ConfigureGraphics();
    }

    public void AnimateExit() => Animate(mainContainer, popupGroup, isComing: false, popDownCurve).OnComplete(() =>
    {
        if (Palace.CanBuyCook)
            buyChefPopup.NavigateHere(Palace.BuyCookVG, toFloorId, AnimateEnter);
        mainContainer.SetActive(false);
    });

    public void OnScrollPositionChanged(Vector2 position) => UpdateRows();

    public void OnOrientationChanged() => UpdateRows();

    /// <summary>Both popups of this screen come and go alike.</summary>
    internal static Tween Animate(SceneObject panel, CanvasGroup group, bool isComing, Ease curve)
    {
        Tweens.Kill(panel.Transform);
        Tweens.Kill(group);
        // What goes away takes no second click, which would begin its way out anew.
        group.BlocksRaycasts = isComing;
        if (isComing)
            (group.Alpha, panel.Transform.LocalScale) = (0, new Vector3(SmallScale, SmallScale, 1));
        group.TweenFade(isComing ? 1 : 0, Seconds);
        var scale = isComing ? 1 : SmallScale;
        return panel.Transform.TweenScale(new Vector3(scale, scale, 1), Seconds).SetEase(curve);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(chefSelectedEvent, SetSelectedChef);
        ListenWhileEnabled(scroll.OnValueChanged, OnScrollPositionChanged);
        Screen.Resized += OnOrientationChanged;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Screen.Resized -= OnOrientationChanged;
    }

    void AddRow(Floor[]? floors, bool addBuyableChef)
    {
        var row = ChooseChefx4Cell.Build()(scroll.Content!).GetComponent<ChooseChefx4Cell>()!;
        row.SetData(floors, toFloorId, chefChosenIdEvent, chefSelectedEvent, AnimateExit, addBuyableChef);
        cells.Add(row);
    }

    void UpdateRows()
    {
        ChooseChefx4Cell.SetViewportRect(scroll.RectTransform);
        foreach (var row in cells)
            if (row.IsPresent())
                row.UpdateActivation();
    }
}
