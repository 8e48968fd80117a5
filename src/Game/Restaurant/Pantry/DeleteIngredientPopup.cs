namespace Harbinet.Restaurant;

/// <summary>Asks how many of an ingredient to throw away; half of them is proposed.</summary>
public sealed class DeleteIngredientPopup : Component
{
    static readonly PopupShape Shape = new(new Vector2(760, 820));

    Button? add, delete, confirm;
    TextLabel? deleteQuantityText;
    /// <summary>Over the whole window, and not only over the paper from which it opens.</summary>
    public Transform layer = null!;

    Popup? popup;
    SceneEvent? reloadScroll;
    string ingredientKey = "";
    int currentDeleteQuantity, maxDeleteQuantity;

    public bool IsOpen => popup is { IsOpen: true };

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    public void Initialize(string ingredientKey, SceneEvent reloadScroll)
    {
        (this.ingredientKey, this.reloadScroll) = (ingredientKey, reloadScroll);
        maxDeleteQuantity = Palace.GetIngredientQuantity(ingredientKey);
        currentDeleteQuantity = Math.Max(1, maxDeleteQuantity / 2);
        popup = Popup.Open(layer, "throw away", () => Shape, PopupPanel(
            Palace.GetIngredientLocalizedName(ingredientKey), FakeNavigateBack, false,
            Well(
                IngredientIcon.Of(ingredientKey, 200).At(new Vector2(0.5f), 0, 16),
                Text($"x{maxDeleteQuantity}", 34, Theme.Muted).Bottom(44, 12, 20)).Top(290, 110, 200),
            Step("fewer", "glyphs/minus", Remove).At(new Vector2(0.5f, 1), -200, -510).Out<Button>(button => delete = button),
            Text("", 74, weight: FontWeight.ExtraBold).Size(220, 100).At(new Vector2(0.5f, 1), 0, -510)
                .Out<TextLabel>(label => deleteQuantityText = label),
            Step("more", "glyphs/plus", Add).At(new Vector2(0.5f, 1), 200, -510).Out<Button>(button => add = button),
            CoralButton("pantry_throw_away".GetLocalization(), RemoveIngredient, "glyphs/trash").Named("throw away now").Bottom(120, 56, 76)
                .Out<Button>(button => confirm = button)), FakeNavigateBack);
        ShowQuantity();
    }

    public void Add() => Choose(currentDeleteQuantity + 1);

    public void Remove() => Choose(currentDeleteQuantity - 1);

    public void RemoveIngredient()
    {
        var (quantity, name) = (currentDeleteQuantity, Palace.GetIngredientLocalizedName(ingredientKey).ToLowerInvariant());
        confirm?.Interactable = false;
        Palace.DeleteIngredient(ingredientKey, quantity, () =>
        {
            ServiceLocator.InterFloorStateChanged.RaiseEvent(InterFloorStateChanged.PantryChanged);
            ToastManager.Show("pantry_delete_quantity_ingredient".GetLocalization(quantity, name), ToastType.Info);
        }, FakeNavigateBack);
    }

    public void FakeNavigateBack()
    {
        if (!IsOpen)
            return;
        popup!.Close();
        reloadScroll?.Invoke();
    }

    /// <summary>Goes on while it is held: there may be hundreds. A slow click still counts once.</summary>
    static Element Step(string name, string sign, Action step) => RoundButton("cream", sign, size: 112).With<RepeatButton>(it =>
    {
        it.triggerCurve = AnimationCurve.Linear((0, 1), (0.1f, 0.2f), (1, 0.08f));
        it.trigger.AddListener(step);
    }).Named(name);

    void Choose(int quantity)
    {
        currentDeleteQuantity = Math.Clamp(quantity, 1, maxDeleteQuantity);
        ShowQuantity();
    }

    void ShowQuantity()
    {
        deleteQuantityText?.Text = $"{currentDeleteQuantity}";
        add?.Interactable = currentDeleteQuantity < maxDeleteQuantity;
        delete?.Interactable = currentDeleteQuantity > 1;
    }
}
