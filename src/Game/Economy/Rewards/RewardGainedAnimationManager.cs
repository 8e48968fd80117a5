using Harbinet.Economy;
using Harbinet.NewHome;

namespace Zivazo.CurrencyAnimation;

/// <summary>
/// Shows rewards as a row of tiles over the screen, from which particles stream to their counters. One row is shown at a
/// time, in the order of the calls.
/// </summary>
public sealed class RewardGainedAnimationManager : Component
{
    /// <summary>Under the flying gains, which may start from a tile.</summary>
    const int Order = 7000;

    const float BackgroundFadeDuration = 0.25f;

    static readonly AnimationCurve ParticlesNumberByAmountGained = AnimationCurve.Linear((0, 0), (5, 5), (50, 10), (1000, 16));

    readonly List<CurrencyPoint> _currencyPoints = [];
    Task lastInLine = Task.CompletedTask;

    /// <summary>Whether a row is on the screen, or waits for its turn.</summary>
    public static bool IsShowing => !Main.lastInLine.IsCompleted;

    static RewardGainedAnimationManager Main => ServiceLocator.RewardGainedAnimations;

    public static void Add(CurrencyPoint point) => Main._currencyPoints.Add(point);

    public static void Remove(CurrencyPoint point) => Main._currencyPoints.Remove(point);

    public static Task Animate(
        AnimationParams? options, RewardAmount[] rewards, CancellationToken cancellation, params CustomRewardAnimationParams[] custom) =>
        Animate(new PrizeContainer(rewards), options, cancellation, custom);

    /// <summary>The custom tiles come first. What has no picture, amount or id is left out.</summary>
    public static Task Animate(
        PrizeContainer pc, AnimationParams? options, CancellationToken cancellation, params CustomRewardAnimationParams[] custom) =>
        Animate(options, cancellation,
            [.. custom.Concat(pc.Prizes.Select(TileOf)).Where(tile => tile is { Sprite: not null, Amount: > 0, RewardId.Length: > 0 })]);

    /// <summary>Ends when this row's turn has come, not when it is over.</summary>
    public static Task Animate(AnimationParams? options, CancellationToken cancellation, params CustomRewardAnimationParams[] rewards)
    {
        var (manager, turn) = (Main, Main.lastInLine);
        manager.lastInLine = manager.AnimateAfter(turn, options ?? new AnimationParams(), rewards, cancellation);
        return turn;
    }

    public static void SetBarVisibility(AnimationParams? options)
    {
        if (options?.CurrencyBarBehaviour is { } mode && mode != UserInfoBarComponent.CurrentVisibility)
            UserInfoBarComponent.SetVisibility(mode);
    }

    /// <summary>A prize has lost the "currency." by which its counter knows it.</summary>
    static CustomRewardAnimationParams TileOf(Prize prize) => new()
    {
        RewardId = prize.Id,
        Sprite = prize.Sprite,
        Amount = prize.Amount,
        Target = Main._currencyPoints.Find(point => point.MatchReward(prize.Id) || point.MatchReward($"currency.{prize.Id}"))?.Transform,
    };

    /// <summary>Never fails, since the next row waits for it.</summary>
    async Task AnimateAfter(Task turn, AnimationParams options, CustomRewardAnimationParams[] rewards, CancellationToken cancellation)
    {
        await turn;
        var layer = BuildLayer(options.UseBlackOverlay, rewards.Length);
        try
        {
            await AnimateInternal(layer, options, rewards, cancellation);
        }
        catch (OperationCanceledException)
        {
            Log.Info("Animation was cancelled");
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }
        finally
        {
            layer.GetComponent<ObjectEnhancer>()!.Unenhance();
            Destroy(layer);
        }
    }

    async Task AnimateInternal(
        SceneObject layer, AnimationParams options, CustomRewardAnimationParams[] rewards, CancellationToken cancellation)
    {
        var group = layer.GetComponent<CanvasGroup>()!;
        if (options.UseBlackOverlay)
            await Fade(from: 0, to: 1);
        var barBefore = UserInfoBarComponent.CurrentVisibility;
        SetBarVisibility(options);
        await Task.WhenAll(rewards.Select((reward, i) => PlaceTile(layer, reward)
            .Animate(options, reward, i + 1, (int)MathF.Round(ParticlesNumberByAmountGained.Evaluate(reward.Amount)), cancellation)));
        if (options.UseCgaActivation)
            ServiceLocator.CgaController.Wait = false;
        await Frames.Delay(options.AdditionalDuration, this, cancellation);
        // A screen that came or went meanwhile has set the bar as it needs it.
        if (options.CurrencyBarBehaviour == UserInfoBarComponent.CurrentVisibility)
            UserInfoBarComponent.SetVisibility(barBefore);
        if (options.UseBlackOverlay)
            await Fade(from: 1, to: 0);

        Task Fade(float from, float to)
        {
            group.Alpha = from;
            return group.TweenFade(to, BackgroundFadeDuration).Ended(this, cancellation);
        }
    }

    static RewardGainedTemplate PlaceTile(SceneObject layer, CustomRewardAnimationParams reward)
    {
        var tile = RewardGainedTemplate.Tile(reward.From is null ? layer.Find("Grid")!.Transform : layer.Transform)
            .GetComponent<RewardGainedTemplate>()!;
        if (reward.From is { } from)
            tile.Transform.Position = new Vector3((from.GetComponent<CurrencyPoint>()?.Target ?? from).ScreenPoint(), 0);
        return tile;
    }

    static SceneObject BuildLayer(bool isDark, int tiles)
    {
        var layer = ScreenScene.BuildCanvas("Reward tiles", Order, Area(
            Fill(Theme.Scrim.WithAlpha(0.8f)).Blocking().Hidden(!isDark),
            Area().Named("Grid").With<GridLayoutGroup>(grid =>
            {
                (grid.Constraint, grid.ConstraintCount) = (GridConstraint.FixedColumnCount, Math.Clamp(tiles, 1, 3));
                (grid.CellSize, grid.ChildAlignment) = (new Vector2(300, 340), ChildAlignment.MiddleCenter);
            })));
        layer.GetComponent<Canvas>()!.SortingLayerName = SharedParts.TopLayer;
        layer.AddComponent<CanvasGroup>();
        layer.AddComponent<ObjectEnhancer>();
        DontDestroyOnLoadManager.DontDestroyOnLoad(layer);
        return layer;
    }
}
