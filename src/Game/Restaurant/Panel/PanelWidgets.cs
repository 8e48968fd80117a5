using Harbinet.Home;

namespace Harbinet.Restaurant;

/// <summary>The arrow that leads to the other end of the tower.</summary>
public sealed class FoodPalaceNavigationButtonController : Component
{
    const double Seconds = 0.25;

    public ScrollRect scrollRect = null!;

    /// <summary>Points up unless it is flipped.</summary>
    public Transform arrowImg = null!;

    bool IsFlipped => arrowImg.LocalScale.Y < 0;

    public void OnPositionChanged(Vector2 position)
    {
        var isInUpperHalf = position.Y > 0.5f;
        if (isInUpperHalf != IsFlipped)
            arrowImg.LocalScale = new Vector3(1, isInUpperHalf ? -1 : 1, 1);
    }

    public void OnButtonClick() => scrollRect.TweenVerticalNormalizedPosition(IsFlipped ? 0 : 1, Seconds).SetEase(Ease.OutQuad);

    protected override void OnEnable() => ListenWhileEnabled(scrollRect.OnValueChanged, OnPositionChanged);
}

/// <summary>Opens the explanation of the restaurant; by itself for players of old who haven't seen it.</summary>
public sealed class FoodPalaceV2InfoButton : Component
{
    /// <summary>Whoever opened a restaurant before knows it from before its last rebuilding.</summary>
    static readonly DateTime Rebuilt = new(2019, 7, 15, 0, 0, 0, DateTimeKind.Utc);

    public string infoDefault = AboutRestaurantScene.SceneName, infoCustom = AboutRestaurantScene.SceneName;

    LoadBundleSceneButton SceneButton => field ??= GetComponent<LoadBundleSceneButton>()!;

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    bool IsFromBefore => Palace.GetFloor(0) is { } first && Palace.GetFloorBuildDate(first.id) < Rebuilt;

    public void SetSceneName() => SceneButton.SceneName = IsFromBefore ? infoCustom : infoDefault;

    public void OnButtonClick() => SceneButton.LoadScene();

    protected override void OnEnable()
    {
        SetSceneName();
        if (IsFromBefore && !SceneButton.HasNavigatedFirstTime())
            SceneButton.EnqueueLoadScene();
    }
}

/// <summary>Shows a label for as long as the pantry is full.</summary>
public sealed class PantryFullLabelActivator : Component
{
    public SceneObject target = null!;

    public void ConfigureGraphic()
    {
        var palace = ServiceLocator.FoodPalaceManager;
        var isFull = (float)palace.TotalIngredients() >= palace.ConfigPantrySize;
        if (target.ActiveSelf == isFull)
            return;
        target.SetActive(isFull);
        if (!isFull)
            return;
        target.Transform.LocalScale = default;
        target.Transform.TweenScale(1, 0.25).SetDelay(1).SetEase(Ease.OutBack);
    }

    protected override void OnEnable()
    {
        ConfigureGraphic();
        ServiceLocator.FoodPalaceManager.DataUpdated += OnDataUpdated;
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
    }

    protected override void OnDisable()
    {
        ServiceLocator.FoodPalaceManager.DataUpdated -= OnDataUpdated;
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
    }

    void OnDataUpdated(object? sender, EventArgs change) => ConfigureGraphic();

    void OnActiveSceneChanged(Scene? before, Scene now)
    {
        if (now == SceneObject.Scene)
            ConfigureGraphic();
    }
}

/// <summary>A dish has been collected.</summary>
public sealed class OnRecipeRedeemedGameEvent : GameEvent;
