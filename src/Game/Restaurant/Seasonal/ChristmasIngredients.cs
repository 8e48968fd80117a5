using Harbinet.TweenLibrary;

namespace Harbinet.Restaurant;

/// <summary>One ingredient of a winter recipe: how much the player holds of what it takes.</summary>
public sealed class ChristmasIngredientTemplate : Component
{
    const float MissingAlpha = 0.4f, LabelSeconds = 3;

    public RectTransform ingredientTransform = null!;
    public Image ingredientImage = null!;
    public UITweenScale uiTweenScale = null!;
    public TextLabel ingredientQuantity = null!;
    public float interIngredientDelay = 0.1f;
    public RectTransform labelTransform = null!;
    public UITweenPunchScale labelTweenPunch = null!;
    public UITweenScale labelTweenScale = null!;
    public TextLabel labelText = null!;

    bool showing;
    string previousIngredientId = "";
    long previousIngredientQuantity;

    /// <summary>A press shows its name for a while.</summary>
    public static Element Build() => Driven<ChristmasIngredientTemplate>(static it => Area(
        Picture("ui/round-dark").Size(148, 148).At(new Vector2(0.5f)),
        Picture("ingredients/eggs").At(new Vector2(0.5f), 0, 14)
            .Do(built => (it.ingredientTransform, it.ingredientImage) = (built.RectTransform!, built.GetComponent<Image>()!))
            .With<UITweenScale>(grow => (it.uiTweenScale = grow).uiTweenSequence = ChristmasCurrencyTemplate.Scaling(1)),
        WhiteText("", 38, FontWeight.ExtraBold).Bottom(46, 4).Out<TextLabel>(label => it.ingredientQuantity = label),
        Pill("sun", Text("", 26, Theme.OnSun).Out<TextLabel>(label => it.labelText = label)).Size(200, 56).At(new Vector2(0.5f, 1), 0, 4)
            .Do(built => it.labelTransform = built.RectTransform!)
            .With<UITweenPunchScale>(punch => (it.labelTweenPunch = punch).uiTweenSequence =
                new(TweenActivationEvent.Custom, new UITweenPunchScaleData(0.3f, punchMagnitude: new(0.1f, 0.1f, 0))))
            .With<UITweenScale>(shrink => (it.labelTweenScale = shrink).uiTweenSequence = ChristmasCurrencyTemplate.Scaling(0))
    )).Size(150, 150).Pressable<ChristmasIngredientTemplate>(static it => it.ShowLabel());

    public static long IngredientAmount(string id) => ServiceLocator.FoodPalaceManager.GetIngredientQuantity(id);

    public static bool HasEnoughIngredients(string id, long required) => IngredientAmount(id) >= required;

    public void Fill(Sprite? ingredientSprite, string ingredientId, long quantity, float baseDelay, float index, bool forceRefill)
    {
        HideLabel();
        if (ingredientSprite is null)
            return;
        var held = (int)IngredientAmount(ingredientId);
        if (!forceRefill && ingredientId == previousIngredientId && held == previousIngredientQuantity)
            return;
        ingredientTransform.LocalScale = default;
        FakeSprite(ingredientSprite);
        ingredientImage.Color = ingredientQuantity.Color = Color.White.WithAlpha(held >= quantity ? 1 : MissingAlpha);
        ingredientQuantity.Text = $"{held}/{quantity}";
        uiTweenScale.UpdateTweenDelay(interIngredientDelay * index + baseDelay);
        uiTweenScale.ForcePlaySequence();
        (previousIngredientId, previousIngredientQuantity) = (ingredientId, held);
    }

    public void FakeSprite(Sprite sprite)
    {
        ingredientImage.Sprite = sprite;
        ingredientImage.SetNativeSize();
    }

    public void ShowLabel()
    {
        if (showing)
            return;
        showing = true;
        labelTransform.SceneObject.SetActive(true);
        labelTransform.LocalScale = Vector3.One;
        labelText.Text = ServiceLocator.FoodPalaceManager.GetIngredientLocalizedName(previousIngredientId);
        labelTweenPunch.ForcePlaySequence();
        labelTweenScale.UpdateTweenDelay(LabelSeconds);
        labelTweenScale.ForcePlaySequence();
    }

    public void HideLabel()
    {
        showing = false;
        labelTransform.SceneObject.SetActive(false);
    }
}

/// <summary>Icons of the winter currency that fly from one place to another.</summary>
public sealed class ChristmasCurrencyCGA : Component
{
    public Element christmasCurrencyTemplate = ChristmasCurrencyTemplate.Build(),
        christmasCurrencyRecipe = ChristmasCurrencyTemplate.Build();
    public RectTransform currencyTransformContainer = null!, fakeStart = null!, fakeEnd = null!;

    /// <summary>Lets baubles fly on the screen into which it is built.</summary>
    public static Element Build() => Driven<ChristmasCurrencyCGA>(static flights => Area(
        Area().Do(built => flights.currencyTransformContainer = built.RectTransform!),
        Point().Do(built => flights.fakeStart = built.RectTransform!),
        Point().Do(built => flights.fakeEnd = built.RectTransform!)));

    /// <summary>How many icons stand for an amount.</summary>
    public static int ConvertToSmallerAmount(long amount) => amount switch
    {
        < 1 => 0,
        < 10 => (int)amount,
        < 100 => 10 + (int)(amount / 20),
        _ => 20,
    };

    public void StartCGA(long amount, RectTransform startingPosition, RectTransform finalPosition, float initialDelay)
    {
        Place(startingPosition, finalPosition);
        for (var i = 0; i < ConvertToSmallerAmount(amount); i++)
            Send(christmasCurrencyTemplate, i, initialDelay);
    }

    public void StartRecipeCGA(RectTransform startingPosition, RectTransform finalPosition)
    {
        Place(startingPosition, finalPosition);
        Send(christmasCurrencyRecipe, 0, 0);
    }

    void Place(RectTransform start, RectTransform end) => (fakeStart.Position, fakeEnd.Position) = (start.Position, end.Position);

    void Send(Element template, int delay, float initialDelay) =>
        template(currencyTransformContainer).GetComponent<ChristmasCurrencyTemplate>()!.StartPath(fakeStart, fakeEnd, delay, initialDelay);
}

/// <summary>One of those icons.</summary>
public sealed class ChristmasCurrencyTemplate : Component
{
    public UITweenPath uiTweenPath = null!;
    public UITweenScale uiTweenScale = null!;
    public float currencyInterDelay = 0.05f;

    /// <summary>How far from the start an icon may set out.</summary>
    public Vector2 yOffsetRange = new(-40, 40), xOffsetRange = new(-40, 40);

    public static Element Build() => Icon("icons/bauble", 70).Named("bauble")
        .With<UITweenPath>(static path => path.uiTweenSequence =
            new(TweenActivationEvent.Custom, new UITweenPathData(0.6f, AnimationCurve.Of(Ease.InOutQuad))) { TweenCompletedEvent = new() })
        .With<UITweenScale>(static scale => scale.uiTweenSequence = Scaling(0.5f))
        .With<ChristmasCurrencyTemplate>(static it =>
        {
            (it.uiTweenPath, it.uiTweenScale) = (it.GetComponent<UITweenPath>()!, it.GetComponent<UITweenScale>()!);
            it.uiTweenPath.uiTweenSequence.TweenCompletedEvent!.AddListener(it.OnCompletedPathAction);
        });

    internal static UITweenScaleSequence Scaling(float to) =>
        new(TweenActivationEvent.Custom, new UITweenScaleData(0.3f, AnimationCurve.Of(Ease.OutBack), finalScale: new(to)));

    public void StartPath(RectTransform startingPosition, RectTransform finalPosition, float delay, float initialDelay)
    {
        Transform.Position = startingPosition.Position;
        uiTweenPath.UpdatePathPoints(CalculatePath(startingPosition, finalPosition));
        var wait = currencyInterDelay * delay + initialDelay;
        uiTweenPath.UpdateTweenDelay(wait);
        uiTweenScale.UpdateTweenDelay(wait);
        uiTweenPath.ForcePlaySequence();
        uiTweenScale.ForcePlaySequence();
    }

    public List<Vector3> CalculatePath(RectTransform startingPosition, RectTransform finalPosition) =>
    [
        new(startingPosition.AnchoredPosition
            + new Vector2(Chance.Between(xOffsetRange.X, xOffsetRange.Y), Chance.Between(yOffsetRange.X, yOffsetRange.Y)), 0),
        new(finalPosition.AnchoredPosition, 0),
    ];

    public void OnCompletedPathAction() => Destroy(SceneObject);
}
