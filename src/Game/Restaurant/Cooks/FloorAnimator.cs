namespace Harbinet.Restaurant;

/// <summary>The floor's cook: works while a dish is being made, waits and falls asleep otherwise, and comes and goes by the lift.</summary>
public sealed class FloorAnimator : FloorPart
{
    public abstract class FloorAnimatorMessage : FloorPartMessage;

    public sealed class ChefEnterFloorMessage(Transform lifterTransform) : FloorAnimatorMessage
    {
        public Transform LifterTransform { get; } = lifterTransform;
    }

    public sealed class ChefExitFloorMessage(Transform lifterTransform) : FloorAnimatorMessage
    {
        public Transform LifterTransform { get; } = lifterTransform;
    }

    public sealed class RecipePreparationTimeEnded : FloorAnimatorMessage;

    const float DefaultPatience = 6;

    /// <summary>Rises over the stove while the cook is at work.</summary>
    public SceneObject steam = null!;

    GenericCharacterAnimator? figure;
    Floor? lastFloor;

    /// <summary>The floor is shown anew after his last step.</summary>
    bool isOnHisWay;

    ChefBody Body => figure!.animator.GetComponent<ChefBody>()!;

    public override void ConfigureData(Floor floorData)
    {
        Log.Info($"[FP] ConfigureData {floorData}");
        (lastFloor, isOnHisWay) = (floorData, false);
        Dismiss();
        steam.SetActive(floorData is { floorState: FloorState.Active, recepyState: RecepyState.InProduction });
        Log.Info($"[FP] ConfigureData status is {floorData.floorState}");
        if (floorData.floorState != FloorState.Active)
            return;
        // A floor that stands in the catalogue alone has no cook of its own in the pack.
        var template = Palace.GetGenericChef();
        ExceptionHandler.Guard(() => template = Palace.GetChefController(floorData.id));
        figure = template.Build(Transform);
        figure.RectTransform.AnchoredPosition = ChefFigure.Origin;
        switch (floorData.recepyState)
        {
            case RecepyState.WaitingIngredients or RecepyState.ProductionReady or RecepyState.WaitingRedeem:
                Body.Patience = floorData.recepyState == RecepyState.WaitingRedeem ? 0 : DefaultPatience;
                figure.SetTrigger("Sleep");
                break;
            case RecepyState.InProduction:
                figure.Initialize();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(floorData), floorData.recepyState, "No such state of a recipe.");
        }
    }

    public override void Refresh()
    {
        if (!isOnHisWay)
            base.Refresh();
    }

    public override void MessageReceived(FloorPartMessage? message)
    {
        if (!figure.IsPresent())
            return;
        isOnHisWay = true;
        switch (message)
        {
            case ChefEnterFloorMessage enter:
                Arrive(figure, enter.LifterTransform);
                break;
            case ChefExitFloorMessage exit:
                Leave(figure, exit.LifterTransform);
                break;
            case RecipePreparationTimeEnded:
                figure.PlayAlongPath(() => ReloadFloor(),
                    new WalkWaypoint(figure.Waypoints[0].transform) { Duration = 1 }, new OrientationWaypoint(toLeft: true),
                    new SleepWaypoint());
                break;
        }
    }

    protected internal override void OnRelease() => Dismiss();

    protected override void OnEnable() => FoundationEngine.OrientationManager.OrientationChangedOneFrameAgo += StandAgain;

    protected override void OnDisable() => FoundationEngine.OrientationManager.OrientationChangedOneFrameAgo -= StandAgain;

    /// <summary>The window was turned: a cook who was on his way has arrived.</summary>
    void StandAgain(object? sender, EventArgs change)
    {
        if (isOnHisWay)
            ReloadFloor();
        else if (lastFloor is not null)
            ConfigureData(lastFloor);
    }

    /// <summary>Whoever comes out of the lift is the floor's own cook already.</summary>
    void Arrive(GenericCharacterAnimator cook, Transform lift)
    {
        Body.Depth = 1;
        cook.Transform.SetParent(lift);
        cook.PlayAlongPath(StepOut, new StartWaypoint(lift) { Alpha = 0 },
            new IdleWaypoint { Duration = 1, Alpha = 0 }, new IdleWaypoint { Duration = 2 });

        void StepOut()
        {
            cook.Transform.SetParent(Transform);
            MoveTo(0);
            cook.PlayAlongPath(() =>
            {
                Steam.PuffAt(cook.animator.Transform, Transform);
                ReloadFloor();
            }, new WalkWaypoint(cook.Waypoints[0].transform) { Duration = 1 }, new IdleWaypoint { Duration = 1 });
        }
    }

    void Leave(GenericCharacterAnimator cook, Transform lift)
    {
        Steam.PuffAt(cook.animator.Transform, Transform);
        Body.Look = Palace.GetGenericChef();
        cook.PlayAlongPath(StepIn, new IdleWaypoint { Duration = 1 }, new WalkWaypoint(lift) { Duration = 1 });
        Tweens.Call(1, () =>
        {
            if (cook.IsPresent())
                MoveTo(1);
        });

        void StepIn()
        {
            cook.Transform.SetParent(lift);
            cook.PlayAlongPath(() => ReloadFloor(), new IdleWaypoint { Duration = 1 }, new IdleWaypoint { Duration = 1, Alpha = 0 });
        }
    }

    void MoveTo(float depth)
    {
        var body = Body;
        Tweens.To(() => body.Depth, value => body.Depth = value, depth, 1).SetTarget(body);
    }

    void Dismiss()
    {
        Destroy(figure.OrNull()?.SceneObject);
        figure = null;
    }
}
