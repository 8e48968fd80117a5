using System.Collections;

namespace Harbinet.Restaurant;

/// <summary>
/// Drives a cook's figure. Left alone it wanders: it goes from one of its waypoints to another and chooses by weight what to do
/// there. Given a path it follows that, step by step.
/// </summary>
public sealed class GenericCharacterAnimator : Component
{
    public enum AnimationType
    {
        /// <summary>Moves along x and looks where it goes.</summary>
        X,
        /// <summary>Moves anywhere and never turns round.</summary>
        XY,
    }

    public enum FacingMode { Free, ForceFaceLeft, ForceFaceRight }

    /// <summary>A place of the figure's, and what it may do there.</summary>
    public sealed class WaypointState
    {
        /// <summary>Something to do, and where the figure is afterwards.</summary>
        public sealed class AnimationProbability
        {
            public Transform targetTransform = null!;

            /// <summary>The animator's trigger.</summary>
            public string animationID = "";

            public Ease ease = Ease.Linear;

            /// <summary>How often the animation plays.</summary>
            public int cycles = 1;

            /// <summary>A weight.</summary>
            public float probability;

            public SceneEvent startAction = new(), endAction = new();
        }

        public Transform transform = null!;
        public FacingMode facingMode;
        public AnimationProbability[] animations = [];

        public FacingMode FaceMode => facingMode;

        /// <param name="drawn">From 0 to 1.</param>
        public AnimationProbability Choose(float drawn)
        {
            var sum = 0f;
            foreach (var entry in animations)
                if ((sum += entry.probability) > drawn)
                    return entry;
            return animations[0];
        }
    }

    const string Reset = "Reset", Idle = "Idle", Walk = "Walk", Sleep = "Sleep", PathMode = "PathMode";

    public WaypointState[] waypoints = [];
    public string startingAnimationTrigger = Idle;
    public AnimationType animationType;

    /// <summary>On the body, which moves among the waypoints.</summary>
    public Animator animator = null!;

    WaypointState? _currentTarget;
    WaypointState.AnimationProbability? _nextTarget;
    int _currentCycle;
    Transform? lastPathWaypoint;
    Tween? movement;
    bool autoPlay;

    public WaypointState[] Waypoints => waypoints;

    public Image[] Images => field ??= GetComponentsInChildren<Image>(includeInactive: true);

    /// <summary>Whether the figure wanders as soon as it is shown.</summary>
    public bool AutoPlay
    {
        get => autoPlay;
        set
        {
            if (autoPlay == value)
                return;
            autoPlay = value;
            if (value)
            {
                Initialize();
                return;
            }

            StopListening();
            animator.SetTrigger(Reset);
        }
    }

    Transform Body => animator.Transform;

    IEnumerable<StateMachineBehaviourLifeCycleEvents> LifeCycles => animator.GetBehaviours<StateMachineBehaviourLifeCycleEvents>();

    /// <summary>Begins to wander.</summary>
    public void Initialize()
    {
        if (waypoints is [] || !animator.IsPresent())
            return;
        StopAllRoutines();
        animator.SetBool(PathMode, false);
        StopListening();
        foreach (var state in LifeCycles)
        {
            state.EnterEvent.AddListener(StartAnimation);
            state.EnterEvent.AddListener(EndAnimation);
        }

        _currentCycle = 0;
        _currentTarget = waypoints[0];
        _nextTarget = _currentTarget.Choose(Chance.Shared.NextSingle());
        animator.SetTrigger(Reset);
        animator.SetTrigger(startingAnimationTrigger);
    }

    /// <summary>Stays with one animation.</summary>
    public void SetTrigger(string trigger)
    {
        animator.SetBool(PathMode, true);
        animator.SetTrigger(Reset);
        animator.SetTrigger(trigger);
    }

    public void PlayAlongPath(Action? onComplete, params PathWaypoint[] steps)
    {
        animator.SetBool(PathMode, true);
        StopListening();
        movement?.Kill();
        StartRoutine(Follow(steps, onComplete));
    }

    public void Face(bool left)
    {
        if (animationType == AnimationType.X)
            Body.LocalScale = new Vector3(left ? -1 : 1, 1, 1);
    }

    protected override void OnEnable()
    {
        if (autoPlay)
            Initialize();
        OrientationManager.OrientationChangedOneFrameAgo += StayInPlace;
    }

    protected override void OnDisable()
    {
        StopListening();
        movement?.Kill();
        Body.Position = waypoints is [var first, ..] ? first.transform.Position : Vector3.Zero;
        OrientationManager.OrientationChangedOneFrameAgo -= StayInPlace;
    }

    void StayInPlace(object? sender, OrientationChangedEventArgs change)
    {
        if (animator.GetBool(PathMode) && lastPathWaypoint.IsPresent())
            Body.Position = lastPathWaypoint.Position;
        else if (_currentTarget?.transform is { IsDestroyed: false } place)
            Body.Position = place.Position;
    }

    void StopListening()
    {
        foreach (var state in LifeCycles)
            state.EnterEvent.RemoveAllListeners();
    }

    void StartAnimation(AnimatorStateInfo state)
    {
        if (_currentCycle != 1 || _nextTarget is not { } next)
            return;
        next.startAction.Invoke();
        var waypoint = Array.Find(waypoints, waypoint => waypoint.transform == next.targetTransform)
            ?? throw new InvalidOperationException($"An animation of '{Name}' leads to none of its waypoints.");
        if (waypoint == _currentTarget)
        {
            if (waypoint.facingMode != FacingMode.Free)
                Face(left: waypoint.facingMode == FacingMode.ForceFaceLeft);
            return;
        }

        Face(left: Body.Position.X > waypoint.transform.Position.X);
        Move(waypoint.transform, state.Length * next.cycles, next.ease);
        _currentTarget = waypoint;
    }

    void EndAnimation(AnimatorStateInfo state)
    {
        if (_nextTarget is not { } next)
            return;
        if (_currentCycle < next.cycles)
        {
            _currentCycle++;
        }
        else
        {
            next.endAction.Invoke();
            _nextTarget = _currentTarget!.Choose(Chance.Shared.NextSingle());
            _currentCycle = 1;
        }

        animator.SetTrigger(_nextTarget!.animationID);
    }

    void Move(Transform target, double seconds, Ease ease)
    {
        // In the parent's units, so that the tower may scroll meanwhile.
        var end = Body.Parent!.InverseTransformPoint(new Vector2(target.Position.X, target.Position.Y));
        if (animationType == AnimationType.X)
            end.Y = Body.LocalPosition.Y;
        movement?.Kill();
        movement = Body.TweenLocalMove(new Vector3(end, 0), seconds).SetEase(ease);
    }

    IEnumerator Follow(PathWaypoint[] steps, Action? onComplete)
    {
        if (steps is [])
            yield break;
        var group = Body.SceneObject.GetOrAdd<CanvasGroup>();
        foreach (var step in steps)
        {
            animator.ResetTriggers();
            animator.SetTrigger(Reset);
            if (group.Alpha != step.Alpha)
            {
                if (step.Duration > 0)
                    group.TweenFade(step.Alpha, step.Duration);
                else
                    group.Alpha = step.Alpha;
            }

            switch (step)
            {
                case StartWaypoint start:
                    Body.Position = (lastPathWaypoint = start.Waypoint).Position;
                    continue;
                case WalkWaypoint walk:
                    animator.SetTrigger(Walk);
                    lastPathWaypoint = walk.Waypoint;
                    Face(left: Body.Position.X > walk.Waypoint.Position.X);
                    MoveAlongX(walk.Waypoint, walk.Duration);
                    break;
                case WalkVerticalWaypoint climb:
                    animator.SetTrigger(Walk);
                    Body.TweenLocalMove(Body.LocalPosition + new Vector3(0, climb.Amount, 0), climb.Duration).SetEase(Ease.Linear);
                    break;
                case OrientationWaypoint turn:
                    Face(turn.toLeft);
                    continue;
                case IdleWaypoint or SleepWaypoint:
                    animator.SetTrigger(step is IdleWaypoint ? Idle : Sleep);
                    break;
            }

            if (step.Duration < 0)
                break;
            yield return new WaitForSeconds(step.Duration);
        }

        onComplete?.Invoke();
    }

    void MoveAlongX(Transform target, double seconds)
    {
        var end = Body.Parent!.InverseTransformPoint(new Vector2(target.Position.X, target.Position.Y)).X;
        movement?.Kill();
        movement = Body.TweenLocalMove(Body.LocalPosition with { X = end }, seconds).SetEase(Ease.Linear);
    }
}
