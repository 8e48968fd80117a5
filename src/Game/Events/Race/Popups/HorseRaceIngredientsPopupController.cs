using System.Globalization;

namespace Harbinet.Events;

/// <param name="OnIngredientSelected">Gets the chosen id.</param>
public sealed record HorseRaceIngredientsSceneContext(
    string[] Ingredients, string SelectedIngredient, string DailyIngredient, Action<string>? OnIngredientSelected) : ISceneContext;

/// <summary>Lets the player choose what the horse is fed with.</summary>
public sealed class HorseRaceIngredientsPopupController : PopupSceneController
{
    public const string SceneName = "HorseRaceIngredientsPopup";

    const string IngredientLowQuantityKey = "horse_race_choose_ingredients_low_quantity";

    public Element cellTemplate = HorseRaceChooseIngredientCellController.Build(),
        hayCellTemplate = HorseRaceChooseIngredientCellController.Build();
    public Transform content = null!;

    HorseRaceChooseIngredientCellController? _currentSelectedIngredient;
    List<HorseRaceChooseIngredientCellController> _ingredientCells = [];
    Action<string>? _onIngredientSelected;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not HorseRaceIngredientsSceneContext choice)
            return;
        content.Clear();
        (_currentSelectedIngredient, _onIngredientSelected) = (null, choice.OnIngredientSelected);
        _ingredientCells =
        [
            .. choice.Ingredients.Select(static id => (Id: id, Quantity: ServiceLocator.FoodPalaceManager.GetIngredientQuantity(id)))
                .OrderBy(static entry => entry.Id != Consts.HorseRaceIngredient).ThenByDescending(static entry => entry.Quantity)
                .Select(entry => AddCell(entry.Id, entry.Quantity, choice.DailyIngredient)),
        ];
        Mark(_ingredientCells.Find(cell => cell.IngredientID == choice.SelectedIngredient));
    }

    /// <summary>Hay can be chosen without having any, since it can be bought there.</summary>
    public void OnIngredientSelected(string id, long quantity)
    {
        if (quantity == 0 && id != Consts.HorseRaceIngredient)
        {
            ToastManager.ShowLocalized(IngredientLowQuantityKey, ToastType.Info, 3.5f);
            return;
        }

        Mark(_ingredientCells.Find(cell => cell.IngredientID == id));
        _onIngredientSelected?.Invoke(id);
        ServiceLocator.NavigationSystem.EnqueueNavigationBack();
    }

    HorseRaceChooseIngredientCellController AddCell(string id, long quantity, string dailyIngredient)
    {
        var cell = (id == Consts.HorseRaceIngredient ? hayCellTemplate : cellTemplate)(content)
            .GetComponent<HorseRaceChooseIngredientCellController>()!;
        cell.Name = id;
        cell.SetData(id, quantity, dailyIngredient, OnIngredientSelected);
        cell.DisableSelection();
        return cell;
    }

    void Mark(HorseRaceChooseIngredientCellController? cell)
    {
        _currentSelectedIngredient?.DisableSelection();
        _currentSelectedIngredient = cell;
        cell?.EnableSelection();
    }
}

/// <summary>One ingredient and how much of it the player has.</summary>
public sealed class HorseRaceChooseIngredientCellController : Component
{
    public TextLabel ingredientText = null!, quantityText = null!;
    public Button ingredientButton = null!;
    public Image background = null!, dailyIngredientOutline = null!;
    public Color normalColor = Color.White, noQuantityColor = Color.Hex("C9BFA8").WithAlpha(0.55f);
    public SceneObject selectedObject = null!;

    public string IngredientID { get; private set; } = "";

    public long Quantity { get; private set; }

    public static Element Build() => HorseRaceIngredientsScene.Cell();

    /// <param name="chosen">Gets the id and the quantity.</param>
    public void SetData(string id, long quantity, string dailyIngredient, Action<string, long> chosen)
    {
        (IngredientID, Quantity) = (id, quantity);
        ServiceLocator.FoodPalaceManager.SetIngredientSprite(ingredientText, id, iconOnly: false);
        quantityText.Text = "x" + quantity.ToString(CultureInfo.InvariantCulture);
        var isEmpty = id != Consts.HorseRaceIngredient && quantity < 1;
        ingredientText.Color = isEmpty ? noQuantityColor : Color.White;
        background.Color = isEmpty ? noQuantityColor : normalColor;
        dailyIngredientOutline.SceneObject.SetActive(id == dailyIngredient);
        ingredientButton.OnClick.RemoveAllListeners();
        ingredientButton.OnClick.AddListener(() => chosen(IngredientID, quantity));
    }

    public void EnableSelection() => selectedObject.SetActive(true);

    public void DisableSelection() => selectedObject.SetActive(false);
}
