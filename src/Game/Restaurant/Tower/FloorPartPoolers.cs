namespace Harbinet.Restaurant;

/// <summary>Keeps the parts of one kind that no floor uses.</summary>
/// <param name="disabledSpot">An inactive object, which hides whatever is put there.</param>
public sealed class PartPooler<T>(Element template, Transform disabledSpot) where T : FloorPart
{
    ObjectPool<T>? pool;

    ObjectPool<T> Pool =>
        pool ??= new(() => template(disabledSpot).GetComponent<T>()!, onDeactivate: part => part.Transform.SetParent(disabledSpot, false));

    public T Get() => Pool.Get();

    public void Release(T part) => Pool.Release(part);
}

/// <summary>The parts that all floors of the tower share. A high tower has no more of them than fit into the window.</summary>
public sealed class FloorPartPoolers(
    Element floorAnimator, Element recipeReady, Element background, Element upperInfo, Element redeemProduct, Element reduceTime,
    Element timer, Element underConstruction, Element unlockedAndBuyable, Element recipeNotReady, Element recipeInfo,
    Element videoReward, Transform disabledSpot)
{
    public PartPooler<FloorAnimator> FloorAnimatorPartPooler { get; } = new(floorAnimator, disabledSpot);
    public PartPooler<FloorRecipeReady> RecipeReadyPartPooler { get; } = new(recipeReady, disabledSpot);
    public PartPooler<FloorBackground> BackgroundPartPooler { get; } = new(background, disabledSpot);
    public PartPooler<FloorUpperInfo> UpperInfoPartPooler { get; } = new(upperInfo, disabledSpot);
    public PartPooler<FloorRedeemProduct> RedeemProductPartPooler { get; } = new(redeemProduct, disabledSpot);
    public PartPooler<FloorReduceTime> ReduceTimePartPooler { get; } = new(reduceTime, disabledSpot);
    public PartPooler<FloorTimer> TimerPartPooler { get; } = new(timer, disabledSpot);
    public PartPooler<FloorUnderConstruction> UnderConstructionPartPooler { get; } = new(underConstruction, disabledSpot);
    public PartPooler<FloorUnlockedAndBuyable> UnlockedAndBuyablePartPooler { get; } = new(unlockedAndBuyable, disabledSpot);
    public PartPooler<FloorRecipeNotReady> RecipeNotReadyPartPooler { get; } = new(recipeNotReady, disabledSpot);
    public PartPooler<FloorRecipeInfo> RecipeInfoPartPooler { get; } = new(recipeInfo, disabledSpot);
    public PartPooler<FloorVideoReward> VideoRewardPartPooler { get; } = new(videoReward, disabledSpot);

    public T Get<T>() where T : FloorPart
    {
        FloorPart part = typeof(T).Name switch
        {
            nameof(FloorAnimator) => FloorAnimatorPartPooler.Get(),
            nameof(FloorRecipeReady) => RecipeReadyPartPooler.Get(),
            nameof(FloorBackground) => BackgroundPartPooler.Get(),
            nameof(FloorUpperInfo) => UpperInfoPartPooler.Get(),
            nameof(FloorRedeemProduct) => RedeemProductPartPooler.Get(),
            nameof(FloorReduceTime) => ReduceTimePartPooler.Get(),
            nameof(FloorTimer) => TimerPartPooler.Get(),
            nameof(FloorUnderConstruction) => UnderConstructionPartPooler.Get(),
            nameof(FloorUnlockedAndBuyable) => UnlockedAndBuyablePartPooler.Get(),
            nameof(FloorRecipeNotReady) => RecipeNotReadyPartPooler.Get(),
            nameof(FloorRecipeInfo) => RecipeInfoPartPooler.Get(),
            nameof(FloorVideoReward) => VideoRewardPartPooler.Get(),
            var other => throw new ArgumentException($"The type {other} is not supported"),
        };
        return (T)part;
    }

    public void Release(FloorPart? part)
    {
        part?.OnRelease();
        switch (part)
        {
            case FloorAnimator it: FloorAnimatorPartPooler.Release(it); break;
            case FloorRecipeReady it: RecipeReadyPartPooler.Release(it); break;
            case FloorBackground it: BackgroundPartPooler.Release(it); break;
            case FloorUpperInfo it: UpperInfoPartPooler.Release(it); break;
            case FloorRedeemProduct it: RedeemProductPartPooler.Release(it); break;
            case FloorReduceTime it: ReduceTimePartPooler.Release(it); break;
            case FloorTimer it: TimerPartPooler.Release(it); break;
            case FloorUnderConstruction it: UnderConstructionPartPooler.Release(it); break;
            case FloorUnlockedAndBuyable it: UnlockedAndBuyablePartPooler.Release(it); break;
            case FloorRecipeNotReady it: RecipeNotReadyPartPooler.Release(it); break;
            case FloorRecipeInfo it: RecipeInfoPartPooler.Release(it); break;
            case FloorVideoReward it: VideoRewardPartPooler.Release(it); break;
        }
    }
}
