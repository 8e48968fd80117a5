namespace Harbinet.Restaurant;

/// <summary>One ingredient of a dish: how much is there of what is needed. A press shows its name in a balloon.</summary>
public sealed class RecipeIngredient : Component
{
    static readonly Color notEnoughColor = Color.White.WithAlpha(0.3f);

    public TextLabel iconText = null!, valueText = null!, nameText = null!;
    public CanvasGroup balloonGroup = null!;

    bool enough;
    string ingredientId = "";
    StringEvent? ingredientClickedEvent;
    Sequence? sequence;

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    SceneObject Balloon => balloonGroup.SceneObject;

    public static Element Build() => Driven<RecipeIngredient>(static row => Area(
        Picture("ui/well").Fill(),
        Text("", 74).Fill(0, 40, 0, 4).Named("icon").Out<TextLabel>(label => (row.iconText = label).AutoSize = false),
        Text("", 25, weight: FontWeight.ExtraBold).Bottom(38, 6).Named("amount").Out<TextLabel>(label => row.valueText = label),
        Area(Kit.Balloon("down", false, Text("", 24).Out<TextLabel>(label => row.nameText = label)).Fill())
            .Size(180, 68).At(new(0.5f, 1), 0, 26).Named("balloon")
            .With<CanvasGroup>(group => (row.balloonGroup = group).BlocksRaycasts = false).Hidden()
    )).Pressable<RecipeIngredient>(static row => row.OnIngredientClick());

    public void SetData(string ingredientId, int requiredQuantity, int ownedQuantity, StringEvent ingredientClickedEvent)
    {
        StopListening();
        (this.ingredientId, this.ingredientClickedEvent) = (ingredientId, ingredientClickedEvent);
        enough = ownedQuantity >= requiredQuantity;
        iconText.Color = enough ? Color.White : notEnoughColor;
        Palace.SetIngredientSprite(iconText, ingredientId, iconOnly: false);
        valueText.Text = $"{ownedQuantity}/{requiredQuantity}";
        valueText.Color = enough ? Theme.Gain : Theme.Coral;
        nameText.Text = Palace.GetIngredientLocKey(ingredientId).GetLocalization();
        if (IsActiveAndEnabled)
            Listen();
    }

    public void OnIngredientClick() => ingredientClickedEvent?.Invoke(ingredientId);

    public void OnIngredientClicked(string ingId)
    {
        if (ingId == ingredientId)
            IngredientClickAnimation();
        else if (sequence is { IsPlaying: true })
            sequence.Kill(complete: true);
    }

    public void IngredientClickAnimation()
    {
        if (sequence is { IsPlaying: true })
            return;
        Balloon.SetActive(true);
        (balloonGroup.Alpha, Balloon.Transform.LocalScale) = (0, default);
        sequence = new Sequence();
        sequence.Insert(0, balloonGroup.TweenFade(1, 0.5)).Insert(0, Balloon.Transform.TweenScale(1, 0.25).SetEase(Ease.OutBack))
            .Insert(1.5, Balloon.Transform.TweenScale(0, 0.5)).Insert(1.5, balloonGroup.TweenFade(0, 0.5))
            .OnComplete(() => Balloon.SetActive(false));
    }

    protected override void OnEnable() => Listen();

    protected override void OnDisable()
    {
        StopListening();
        sequence?.Kill();
        balloonGroup.Alpha = 0;
        Balloon.SetActive(false);
    }

    void Listen()
    {
        StopListening();
        ingredientClickedEvent?.AddListener(OnIngredientClicked);
    }

    void StopListening() => ingredientClickedEvent?.RemoveListener(OnIngredientClicked);
}

/// <summary>How many portions are ordered; a single one has no tag.</summary>
public sealed class PortionsTag : Component
{
    public Image picture = null!;

    public static Element Build() =>
        Area().Named("portions").With<Image>(static image => (image.PreserveAspect, image.RaycastTarget) = (true, false))
            .With<PortionsTag>(static it => it.picture = it.GetComponent<Image>()!);

    public void Show(int portions)
    {
        SceneObject.SetActive(portions > 1);
        if (portions > 1)
            picture.Sprite = Sprites.Get($"icons/tag-x{Math.Min(portions, 3)}");
    }
}
