namespace Harbinet.Restaurant;

/// <summary>Shows a floor anew, and with it the floors of the other ids or all of them; then come the messages to its parts.</summary>
public delegate void FloorReload(string floorId, bool refreshOthers, string[]? reloadOthersIds, TypeMessage[]? messages);

/// <summary>
/// One view on a floor: a card, a timer, the cook. The parts are shared by all floors of the tower, so whatever a part shows is
/// set anew in <see cref="ConfigureData"/>, and whatever it listens to is let go in <see cref="OnRelease"/>.
/// </summary>
public abstract class FloorPart : Component
{
    public string animId = "";

    FloorPartAnimator[]? animators;

    public FloorPartData? FloorData { get; private set; }

    protected static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    protected static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    FloorPartAnimator[] Animators => animators ??= GetComponentsInChildren<FloorPartAnimator>(includeInactive: true);

    public abstract void ConfigureData(Floor floorData);

    public virtual void MessageReceived(FloorPartMessage? message) { }

    /// <summary>The part goes back to those that no floor uses.</summary>
    protected internal virtual void OnRelease() { }

    public void SetData(FloorPartData? floorData, FloorReload? reloadAction, bool shouldAnimate)
    {
        if (floorData is null)
            return;
        (FloorData, floorData.ReloadAction) = (floorData, reloadAction);
        ConfigureData(floorData);
        PlayCustomAnimationsById("Enter", null, !shouldAnimate);
    }

    public virtual void Refresh()
    {
        if (FloorData is { } data)
            ConfigureData(data);
    }

    /// <summary>
    /// For what happens at once. After a call or a motion the part may serve another floor: keep the data, and reload by that.
    /// </summary>
    /// <param name="floorId">Empty for the part's own floor.</param>
    public void ReloadFloor(
        bool refreshOthers = false, string? floorId = null, string[]? reloadOthersId = null, params TypeMessage[] messages) =>
        FloorData?.ReloadAction?.Invoke(string.IsNullOrEmpty(floorId) ? FloorData.id : floorId, refreshOthers, reloadOthersId, messages);

    /// <summary>Plays a group of animators and goes on when the longest has ended; at once when there is none.</summary>
    /// <param name="fast">Takes the end state, and never goes on.</param>
    public void PlayCustomAnimationsById(string animationsId, Action? afterAnimationAction, bool fast)
    {
        var group = Animators.Where(animator => animator.Id == animationsId)
            .OrderByDescending(static animator => animator.Duration).ToArray();
        if (group is not [var longest, ..])
        {
            afterAnimationAction?.Invoke();
            return;
        }

        longest.AnimationCompleted.RemoveAllListeners();
        if (afterAnimationAction is not null)
            longest.AnimationCompleted.AddListener(afterAnimationAction);
        foreach (var animator in group)
            animator.Play(animationsId, fast);
    }

    /// <summary>Lets the part go out with its motion; one that has left the floor meanwhile has nothing to show.</summary>
    protected void LeaveThen(FloorPartData floor, Action next)
    {
        if (IsActiveAndEnabled && FloorData?.id == floor.id)
            PlayCustomAnimationsById("Exit", next, fast: false);
        else
            next();
    }

    public void DebugAnim() => PlayCustomAnimationsById(animId, null, fast: false);
}

/// <summary>The kinds of parts; each has one place on a floor.</summary>
public enum FloorPartType
{
    ChefAnimation,
    Background,
    UpperInfo,
    RecipeInfo,
    RecipeReady,
    RecipeNotReady,
    Redeem,
    ReduceTime,
    Timer,
    UnderConstruction,
    VideoReward,
    UnlockedAndBuyable,
}

/// <summary>What parts tell each other through their floor.</summary>
public abstract class FloorPartMessage;

/// <summary>A message for the part in one place of a floor.</summary>
public sealed record TypeMessage(FloorPartType PartType, FloorPartMessage Message);

/// <summary>A floor as its parts get it, with the way back to the cell that shows it.</summary>
public class FloorPartData : Floor
{
    public FloorPartData(Floor floor)
    {
        (id, nameKey, orderInBuilding, vgToUnlockShortCode) = (floor.id, floor.nameKey, floor.orderInBuilding, floor.vgToUnlockShortCode);
        (currentRecipe, maxPreparationDate, maxBuildDate) = (floor.currentRecipe, floor.maxPreparationDate, floor.maxBuildDate);
        (floorState, recepyState, buildTime, hasChef) = (floor.floorState, floor.recepyState, floor.buildTime, floor.hasChef);
        (dishesPrepared, dishesToUnlockConfig) = (floor.dishesPrepared, floor.dishesToUnlockConfig);
        (eventInterval, eventDishMultiplier) = (floor.eventInterval, floor.eventDishMultiplier);
    }

    /// <summary>Shows a part whatever the floor's state says.</summary>
    public Action<FloorPartType, bool>? GetPart { get; init; }

    public Action<FloorPartType>? ReleasePart { get; init; }

    /// <summary>Shows the video part, with the key of its purpose.</summary>
    public Action<string, Ads.VideoType>? GetVideoRewardPart { get; init; }

    public Action<TypeMessage>? SendMessage { get; init; }

    public BoolEvent? ChefChosenEvent { get; init; }

    internal FloorReload? ReloadAction { get; set; }

    /// <summary>Shows this floor anew, whatever its parts do by now.</summary>
    public void Reload(bool refreshOthers = false, string?[]? reloadOthersId = null, params TypeMessage[] messages) =>
        ReloadAction?.Invoke(id, refreshOthers, reloadOthersId?.OfType<string>().ToArray(), messages);
}
