using Harbinet.Ads;

namespace Harbinet.Restaurant;

/// <summary>Counts down to the end of a building or of a dish. For a dish that isn't begun it says how long that will take.</summary>
public sealed class FloorTimer : FloorPart
{
    /// <summary>A running time with its bar.</summary>
    public sealed class Face
    {
        public SceneObject root = null!;
        public TextLabel text = null!;
        public BarFillerV2 bar = null!;
    }

    public readonly Face cooking = new(), building = new();

    /// <summary>The line on the card of a dish that still waits.</summary>
    public TextLabel waitingText = null!;

    /// <summary>The dish that is being made.</summary>
    public Image picture = null!;

    TimerController Timer => field ??= GetComponent<TimerController>()!;

    public override void ConfigureData(Floor floorData)
    {
        Stop();
        var isActive = floorData.floorState == FloorState.Active;
        var isWaiting = isActive && floorData.recepyState != RecepyState.InProduction;
        cooking.root.SetActive(isActive && !isWaiting);
        building.root.SetActive(!isActive);
        waitingText.SceneObject.SetActive(isWaiting);
        if (isWaiting)
        {
            waitingText.Text = FloorBaseRecipe.TimeText(floorData.currentRecipe?.duration ?? 0);
            return;
        }

        var (end, total) = floorData.floorState switch
        {
            FloorState.Active => (floorData.currentRecipe!.completionDate, floorData.currentRecipe.duration),
            FloorState.UnderConstruction => (floorData.maxBuildDate, floorData.buildTime),
            var state => throw new ArgumentOutOfRangeException(nameof(floorData), state, "Nothing takes time on such a floor."),
        };
        // At the very moment too: a count-down that ends as it begins would begin again.
        if (end <= Now)
        {
            ReloadFloor();
            return;
        }

        var (barFiller, timerText) = isActive ? (cooking.bar, cooking.text) : (building.bar, building.text);
        if (isActive)
            ExceptionHandler.Guard(() => picture.Sprite = Palace.GetRecipeSprite(floorData.currentRecipe!.imageId));
        barFiller.MaxValue = total;
        Timer.Initialize(end, reset: true);
        Timer.OnSecondChanged += (_, _) => barFiller.CurrentValue = (float)Timer.TotalSeconds;
        Timer.StartTimer(timerText);
    }

    /// <summary>The cook goes back to the stool.</summary>
    public void OnTimerEnded()
    {
        if (FloorData is null)
            return;
        Palace.PrepareData();
        ReloadFloor(
            refreshOthers: true, messages: new TypeMessage(FloorPartType.ChefAnimation, new FloorAnimator.RecipePreparationTimeEnded()));
    }

    protected internal override void OnRelease() => Stop();

    void Stop()
    {
        Timer.ResetTimer();
        cooking.bar.ResetBar();
        building.bar.ResetBar();
    }
}

/// <summary>Offers a video that takes two hours off a dish.</summary>
public sealed class FloorReduceTime : FloorPart
{
    public override void ConfigureData(Floor floorData) { }

    public void OnReduceTimePressed()
    {
        var floor = FloorData;
        floor?.GetVideoRewardPart?.Invoke("food_palace_reduce_time_video", VideoType.FoodPalaceReduceTime);
        floor?.ReleasePart?.Invoke(FloorPartType.ReduceTime);
    }
}
