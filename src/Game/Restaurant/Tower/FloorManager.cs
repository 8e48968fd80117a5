using Harbinet.Ads;

namespace Harbinet.Restaurant;

/// <summary>Refreshes other floors first if asked to, and gives the named one as it is now.</summary>
public delegate Floor? FloorSource(string floorId, bool refreshOthers, string[]? reloadOthers);

/// <summary>One floor of the tower. It holds parts only while it is in sight.</summary>
public sealed class FloorManager : FoodPalaceActivableCell
{
    // Parts that already stand on the floor when the tower is built.
    public FloorAnimator? floorAnimatorPart;
    public FloorRecipeReady? recipeReadyPart;
    public FloorBackground? backgroundPart;
    public FloorUpperInfo? upperInfoPart;
    public FloorRedeemProduct? redeemProductPart;
    public FloorReduceTime? reduceTimePart;
    public FloorTimer? timerPart;
    public FloorUnderConstruction? underConstructionPart;
    public FloorUnlockedAndBuyable? unlockedAndBuyablePart;
    public FloorRecipeNotReady? recipeNotReadyPart;
    public FloorVideoReward? videoRewardPart;
    public FloorRecipeInfo? recipeInfoPart;

    IFloorPartControllerType[]? controllers;
    Floor? floor;
    BoolEvent? chefChosenEvent;
    FloorSource? source;
    int showings;
    bool animationDone;

    public string FloorId => floor?.id ?? "";

    /// <summary>The tower scrolls when the window is turned, also under a video.</summary>
    protected override bool IsNeeded => GetComponentInChildren<VideoRewardButton>() is { IsBusy: true };

    /// <summary>Binds the cell to a floor, without showing anything yet.</summary>
    public void SetData(
        Floor? floorData, FloorPartPoolers partPoolers, FloorSource reload, SceneEvent refreshFloor, BoolEvent chefChosenEvent)
    {
        if (floorData is null || floorData.Equals(floor))
            return;
        controllers ??= MakeControllers(partPoolers);
        (floor, source, this.chefChosenEvent) = (floorData, reload, chefChosenEvent);
        refreshFloor.RemoveListener(Refresh);
        refreshFloor.AddListener(Refresh);
    }

    public void Initialize()
    {
        if (IsActive)
            ShowParts(shouldAnimate: true);
    }

    public void UpdateData(Floor? floorData) => floor = floorData ?? floor;

    public void SetPartsData(Floor? floorData, bool shouldAnimate)
    {
        UpdateData(floorData);
        if (IsActive)
            ShowParts(shouldAnimate);
    }

    public void Refresh()
    {
        foreach (var controller in controllers ?? [])
            controller.Refresh();
    }

    public void SendMessage(TypeMessage message) => Controller(message.PartType)?.SetMessage(message.Message);

    public void GetPart(FloorPartType part, bool shouldAnimate)
    {
        if (MakeData() is { } data)
            Controller(part)?.ForceGet(data, shouldAnimate);
    }

    public void ReleasePart(FloorPartType part) => Controller(part)?.Release();

    public void GetVideoRewardPart(string purposeKey, VideoType videoType)
    {
        if (floor is not null)
            Controller(FloorPartType.VideoReward)?.ForceGet(new FloorVideoReward.FloorVideoRewardData(floor)
            {
                PurposeKey = purposeKey, VideoType = videoType,
                GetPart = GetPart, ReleasePart = ReleasePart, GetVideoRewardPart = GetVideoRewardPart,
                SendMessage = SendMessage, ChefChosenEvent = chefChosenEvent,
            }, shouldAnimate: true);
    }

    /// <summary>What the parts call after they have changed something.</summary>
    public void ReloadData(string floorId, bool refreshOthers, string[]? reloadOthers, TypeMessage[]? messages)
    {
        // The player may have left the restaurant since, and have come back to a tower that was built anew.
        var shown = this.OrNull() ?? SceneManager.FindComponent<FoodPalacePanelController>()?.GetFloorCell(floorId);
        shown?.SetPartsData(shown.source?.Invoke(floorId, refreshOthers, reloadOthers), shouldAnimate: false);
        foreach (var message in messages ?? [])
            shown?.SendMessage(message);
    }

    protected override void OnEnable()
    {
        if (controllers is not null && IsActive)
            ShowParts(shouldAnimate: false);
    }

    protected override void OnCellActivation(bool activation)
    {
        if (floor is null)
            return;
        if (activation)
        {
            // It may have moved on while it was out of sight.
            UpdateData(source?.Invoke(floor.id, refreshOthers: false, reloadOthers: null));
            ShowParts(shouldAnimate: !animationDone);
        }
        else
            foreach (var controller in controllers!)
                controller.Release();
        animationDone = true;
    }

    void ShowParts(bool shouldAnimate)
    {
        if (MakeData() is not { } data)
            return;
        var own = ++showings;
        foreach (var controller in controllers!)
        {
            controller.SetData(data, shouldAnimate);
            // The part found that the floor has moved on, and all of it has been shown anew.
            if (own != showings)
                return;
        }
    }

    FloorPartData? MakeData() => floor is null ? null : new(floor)
    {
        GetPart = GetPart, ReleasePart = ReleasePart, GetVideoRewardPart = GetVideoRewardPart,
        SendMessage = SendMessage, ChefChosenEvent = chefChosenEvent,
    };

    IFloorPartControllerType? Controller(FloorPartType part) => Array.Find(controllers ?? [], controller => controller.PartType == part);

    IFloorPartControllerType[] MakeControllers(FloorPartPoolers pools)
    {
        return
        [
            For(floorAnimatorPart), For(recipeReadyPart), For(backgroundPart),
            For(upperInfoPart), For(redeemProductPart), For(reduceTimePart),
            For(timerPart), For(underConstructionPart), For(unlockedAndBuyablePart),
            For(recipeNotReadyPart), For(videoRewardPart), For(recipeInfoPart),
        ];

        FloorPartController<T> For<T>(T? initial) where T : FloorPart => new(Transform, pools, ReloadData, initial);
    }
}
