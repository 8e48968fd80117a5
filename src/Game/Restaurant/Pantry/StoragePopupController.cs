namespace Harbinet.Restaurant;

/// <summary>What the player's pantry holds. Ingredients can be thrown away, and the pantry doubled for a time.</summary>
public sealed class StoragePopupController : PopupSceneController
{
    public const string SceneName = "PantryPopup";

    public ScrollRect scroll = null!;
    public TextLabel totalQuantity = null!, hint = null!;
    public BarFillerV2 totalBar = null!;
    public SceneObject deleteButton = null!, cancelDeleteButton = null!, expandButton = null!, expandExpireContainer = null!,
        noIngredients = null!;
    public DeleteIngredientPopup deleteIngredientPopup = null!;
    public ExpandPantryPopup expandPantryPopup = null!;

    /// <summary>Whether a press throws away.</summary>
    readonly SceneEvent<bool> deleteEvent = new();

    readonly SceneEvent reloadScroll = new(), ingredientPressed = new();
    readonly StringEvent openDeletePopup = new();

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    public void LoadData()
    {
        scroll.Content!.Clear();
        var held = Palace.Storage().Where(static entry => entry.amount > 0).ToArray();
        foreach (var line in held.Chunk(IngredientLineViewCell.Places))
            IngredientLineViewCell.Build()(scroll.Content!)
                .GetComponent<IngredientLineViewCell>()!.SetData(line, deleteEvent, ingredientPressed, openDeletePopup);
        noIngredients.SetActive(held.Length == 0);

        var (total, size) = (Palace.TotalIngredients(), Palace.ConfigPantrySize);
        totalQuantity.Text = $"{CoreEngineFormatter.FormatNumber(total)} / {CoreEngineFormatter.FormatNumber(size)}";
        totalBar.UpdateGraphic(Math.Min(total, size), size);
        SetDeleteMode(total >= size);
        var isTooMuch = total >= size;
        (hint.Text, hint.Color) =
            ((isTooMuch ? "pantry_too_much" : "pantry_hint").GetLocalization(), isTooMuch ? Theme.Coral : Theme.Muted);
        deleteButton.SetActive(!isTooMuch && held.Length > 0);
    }

    public void OnDeletePressed() => SetDeleteMode(true);

    public void OnCancelDeletePressed() => SetDeleteMode(false);

    /// <summary>Points a player who has pressed an ingredient to the way to throw it away.</summary>
    public void AnimateDeleteButton()
    {
        Tweens.Kill(deleteButton.Transform, complete: true);
        deleteButton.Transform.TweenPunchScale(new(0.1f), 0.3, 0, 0).SetEase(Ease.OutBack);
    }

    public void OpenDeletePopup(string ingredientKey)
    {
        if (!deleteIngredientPopup.IsOpen)
            deleteIngredientPopup.Initialize(ingredientKey, reloadScroll);
    }

    public void OpenExpandPopup()
    {
        if (!Palace.StockIsFull)
            OnCancelDeletePressed();
        if (!expandPantryPopup.IsOpen)
            expandPantryPopup.Initialize(OnExpandPurchased);
    }

    public void OnExpandPurchased()
    {
        ShowExpansion();
        LoadData();
    }

    protected override void OnStart() => LoadData();

    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(reloadScroll, LoadData);
        ListenWhileEnabled(ingredientPressed, AnimateDeleteButton);
        ListenWhileEnabled(openDeletePopup, OpenDeletePopup);
        ShowExpansion();
    }

    void SetDeleteMode(bool isOn)
    {
        deleteEvent.Invoke(isOn);
        deleteButton.SetActive(!isOn);
        cancelDeleteButton.SetActive(isOn);
    }

    /// <summary>The rest of its time, or the way to get it. When that time ends the pantry is smaller again.</summary>
    void ShowExpansion()
    {
        expandButton.SetActive(!Palace.IsExpanded);
        expandExpireContainer.SetActive(Palace.IsExpanded);
        if (!Palace.IsExpanded)
            return;
        var timer = expandExpireContainer.GetComponentInChildren<TimerController>(includeInactive: true)!;
        timer.OnEndTimer.RemoveListener(OnExpandPurchased);
        timer.CountDownTo(Palace.PantryPowerupExpireDate());
        timer.OnEndTimer.AddListener(OnExpandPurchased);
    }
}
