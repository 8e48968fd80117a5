using System.Numerics;
using Harbinet.Engine;
using Harbinet.TweenLibrary;
using Zivazo;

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

    [NotCopied] bool showing;
    [NotCopied] string previousIngredientId = "";
    [NotCopied] long previousIngredientQuantity;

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
        labelText.Text = ("fp_ingredient_" + previousIngredientId[(previousIngredientId.LastIndexOf('.') + 1)..]).GetLocalization();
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
    public ChristmasCurrencyTemplate christmasCurrencyTemplate = null!, christmasCurrencyRecipe = null!;
    public RectTransform currencyTransformContainer = null!, fakeStart = null!, fakeEnd = null!;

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

    void Send(ChristmasCurrencyTemplate template, int delay, float initialDelay)
    {
        var icon = template.SceneObject.Copy(currencyTransformContainer);
        icon.SetActive(true);
        icon.GetComponent<ChristmasCurrencyTemplate>()!.StartPath(fakeStart, fakeEnd, delay, initialDelay);
    }
}

/// <summary>One of those icons.</summary>
public sealed class ChristmasCurrencyTemplate : Component
{
    public UITweenPath uiTweenPath = null!;
    public UITweenScale uiTweenScale = null!;
    public float currencyInterDelay = 0.05f;

    /// <summary>How far from the start an icon may set out.</summary>
    public Vector2 yOffsetRange = new(-40, 40), xOffsetRange = new(-40, 40);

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
        new(startingPosition.AnchoredPosition + new Vector2(Chance.Between(xOffsetRange.X, xOffsetRange.Y), Chance.Between(yOffsetRange.X, yOffsetRange.Y)), 0),
        new(finalPosition.AnchoredPosition, 0),
    ];

    public void OnCompletedPathAction() => Destroy(SceneObject);
}
