namespace Harbinet.Restaurant;

/// <summary>Four ingredients side by side; the last line has empty places.</summary>
public sealed class IngredientLineViewCell : Component
{
    public const int Places = 4;

    public StorageIngredient[] ingredients = [];

    public static Element Build() => WideRow(Theme.ButtonGap, [.. Enumerable.Repeat(StorageIngredient.Build(), Places)]).Layout()
        // The list's lower edge has to cut a line: that tells that there are more.
        .Shaped(static (line, isWide) => line.GetComponent<LayoutElement>()!.PreferredHeight = isWide ? 186 : 200)
        .With<IngredientLineViewCell>(static line =>
            line.ingredients = line.SceneObject.GetComponentsInChildren<StorageIngredient>(includeInactive: true));

    public void SetData(
        (string id, long amount)[] line, SceneEvent<bool> deleteEvent, SceneEvent ingredientPressed, StringEvent openDeletePopup)
    {
        foreach (var (place, view) in ingredients.Index())
            if (place < line.Length)
                view.SetData(line[place].id, line[place].amount, deleteEvent, ingredientPressed, openDeletePopup);
            else
                // It keeps its width, or the others would spread.
                view.Transform.LocalScale = Vector3.Zero;
    }
}

/// <summary>How much of one ingredient there is. While things are thrown away it carries a bin.</summary>
public sealed class StorageIngredient : Component
{
    Image picture = null!;
    TextLabel quantityText = null!;
    SceneObject deleteButtonGraphic = null!;

    string spriteID = "";
    bool deleteState;
    SceneEvent<bool>? deleteEvent;
    SceneEvent? ingredientPressed;
    StringEvent? openDeletePopup;

    public static Element Build() => Area().Layout(width: 0, flexibleWidth: 1).With<StorageIngredient>(static it => it.Transform.Build(
        Area(
            Picture("ui/well").Fill(),
            Icon("icons/ingredients", 112).At(new Vector2(0.5f, 1), 0, -72).Out<Image>(image => it.picture = image),
            Text("", 38, weight: FontWeight.ExtraBold).Bottom(50, 10, 10).Out<TextLabel>(label => it.quantityText = label),
            Picture("ui/round-coral").Size(58, 62).At(Vector2.One, -31, -32)
                .Containing(Icon("glyphs/trash", 30, Color.White).At(new Vector2(0.5f), 0, 2))
                .Named("bin").Hidden().Do(built => it.deleteButtonGraphic = built)).Named("Face")))
        .Pressable<StorageIngredient>(static it => it.OnDeletePressed());

    public void SetData(
        string spriteID, long quantity, SceneEvent<bool> deleteEvent, SceneEvent ingredientPressed, StringEvent openDeletePopup)
    {
        (this.spriteID, this.ingredientPressed, this.openDeletePopup) = (spriteID, ingredientPressed, openDeletePopup);
        SceneObject.Name = spriteID[(spriteID.LastIndexOf('.') + 1)..];
        IngredientIcon.Show(picture, spriteID);
        quantityText.Text = $"{quantity}";
        (this.deleteEvent = deleteEvent).AddListener(OnDeleteAction);
    }

    public void OnDeleteAction(bool isOn)
    {
        if (deleteState == isOn)
            return;
        deleteState = isOn;
        var bin = deleteButtonGraphic.Transform;
        Tweens.Kill(bin);
        deleteButtonGraphic.SetActive(true);
        bin.LocalScale = isOn ? Vector3.Zero : Vector3.One;
        bin.TweenScale(isOn ? Vector3.One : Vector3.Zero, 0.2).SetEase(isOn ? Ease.OutBack : Ease.InCubic)
            .OnComplete(() => deleteButtonGraphic.SetActive(deleteState));
    }

    public void OnDeletePressed()
    {
        if (deleteState)
            openDeletePopup?.Invoke(spriteID);
        else
            ingredientPressed?.Invoke();
    }

    protected override void OnDisable() => deleteEvent?.RemoveListener(OnDeleteAction);
}
