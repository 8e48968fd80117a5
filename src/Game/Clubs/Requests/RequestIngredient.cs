using Harbinet.Restaurant;

namespace Harbinet.Club;

/// <summary>Up to four ingredients that a member may ask for.</summary>
public sealed class IngredientLineRequestViewCell : RecyclingCell
{
    public const int Places = 4;

    public RequestIngredient[] ingredients = [];

    public static Element Build() => Driven<IngredientLineRequestViewCell>(static line => Area(
            [.. Enumerable.Range(0, Places)
                .Select(static place => RequestIngredient.Build().Part(Axis.Horizontal, place, Places, Theme.ButtonGap))])
        .Do(built => line.ingredients = built.GetComponentsInChildren<RequestIngredient>(includeInactive: true)));

    public void SetData((string id, long quantity)?[] ingredientData, StringEvent ingredientClickedEvent, string currentIngredientId)
    {
        for (var i = 0; i < Math.Min(ingredients.Length, ingredientData.Length); i++)
        {
            ingredients[i].SceneObject.SetActive(ingredientData[i] is not null);
            if (ingredientData[i] is var (id, quantity))
                ingredients[i].SetData(id, quantity, ingredientClickedEvent, currentIngredientId);
        }
    }
}

/// <summary>One ingredient to ask for. The chosen one rises.</summary>
public sealed class RequestIngredient : Component
{
    const float Rise = 12, ChosenScale = 1.25f, RiseTime = 0.2f;

    public RectTransform ingredientSlot = null!, checkIconTransform = null!;
    public Image picture = null!;
    public TextLabel quantityText = null!;
    public SceneObject outLineImage = null!, checkIconImage = null!;
    public Ease checkIconPop = Ease.OutBack;

    StringEvent? ingredientClickedEvent;
    string spriteID = "";

    public static Element Build() => Area(Area().Named("Face")).With<RequestIngredient>(static it => it.Transform.GetChild(0).Build(
        Picture("ui/well").Fill(),
        Picture("ui/well-chosen").Fill().Hidden().Do(built => it.outLineImage = built),
        Icon("icons/ingredients", 108).At(new Vector2(0.5f, 1), 0, -76).Out<Image>(image => it.picture = image)
            .Do(built => it.ingredientSlot = built.RectTransform!),
        Text("", 34, weight: FontWeight.ExtraBold).Bottom(44, 10, 10).Out<TextLabel>(label => it.quantityText = label),
        Picture("ui/step-done").Size(54, 54).At(Vector2.One, -14, -14).Hidden()
            .Do(built => (it.checkIconImage, it.checkIconTransform) = (built, built.RectTransform!))))
        .Pressable<RequestIngredient>(static it => it.OnThisIngredientPressed());

    public void SetData(string spriteID, long quantity, StringEvent ingredientClickedEvent, string currentIngredientId)
    {
        this.ingredientClickedEvent?.RemoveListener(OnIngredientPressed);
        (this.spriteID, this.ingredientClickedEvent) = (spriteID, ingredientClickedEvent);
        ingredientClickedEvent.AddListener(OnIngredientPressed);
        Name = spriteID[(spriteID.LastIndexOf('.') + 1)..];
        IngredientIcon.Show(picture, spriteID);
        quantityText.Text = $"x{quantity}";
        Mark(currentIngredientId == spriteID, 0);
    }

    public void OnThisIngredientPressed() => ingredientClickedEvent?.Invoke(spriteID);

    public void OnIngredientPressed(string id)
    {
        if (id.Length == 0)
            return;
        Tweens.Kill(checkIconTransform);
        Tweens.Kill(ingredientSlot);
        (checkIconTransform.LocalScale, ingredientSlot.LocalScale) = (Vector3.One, Vector3.One);
        Mark(id == spriteID, RiseTime);
        if (id != spriteID)
            return;
        ingredientSlot.TweenPunchScale(new Vector3(0.1f), 0.15, vibrations: 0, elasticity: 0).SetEase(checkIconPop);
        checkIconTransform.TweenPunchScale(new Vector3(0.2f), 0.3, vibrations: 0, elasticity: 0).SetEase(checkIconPop);
    }

    protected override void OnEnd() => ingredientClickedEvent?.RemoveListener(OnIngredientPressed);

    void Mark(bool isChosen, double seconds)
    {
        outLineImage.SetActive(isChosen);
        checkIconImage.SetActive(isChosen);
        var face = (RectTransform)Transform.GetChild(0);
        Tweens.Kill(face);
        Tweens.Kill(quantityText.Transform);
        if (isChosen && seconds > 0)
        {
            face.TweenAnchorPositionY(Rise, seconds).SetEase(checkIconPop);
            quantityText.Transform.TweenScale(ChosenScale, seconds).SetEase(checkIconPop);
            return;
        }

        face.AnchoredPosition = new Vector2(0, isChosen ? Rise : 0);
        quantityText.Transform.LocalScale = isChosen ? new Vector3(ChosenScale, ChosenScale, 1) : Vector3.One;
    }
}
