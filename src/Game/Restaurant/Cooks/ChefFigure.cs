using static Harbinet.Restaurant.GenericCharacterAnimator;
using static Harbinet.Restaurant.GenericCharacterAnimator.WaypointState;

namespace Harbinet.Restaurant;

/// <summary>What a cook can do. Each figure has states of its own, since it listens to them.</summary>
static class ChefStates
{
    public static readonly string[] Names = ["Idle", "Walk", "Work", "Sleep"];

    /// <summary>Two steps.</summary>
    public const float WalkSeconds = 2 * ChefBody.StepSeconds;

    public static AnimatorController Make()
    {
        var states = new AnimatorController();
        foreach (var name in Names)
            states.State(name,
                new AnimationClip(name) { Length = name == "Walk" ? WalkSeconds : 1 }.Call(
                    0, animator => animator.GetComponent<ChefBody>()?.Show(name)),
                behaviours: new StateMachineBehaviourLifeCycleEvents());
        // On a path a figure obeys at once; left alone it ends what it is doing.
        foreach (var from in Names)
            foreach (var to in Names)
                states.Go(from, to, on: to, when: static animator =>
                    animator.GetBool("PathMode") || animator.CurrentState is { } state && state.Time >= state.Length);
        return states;
    }
}

/// <summary>Builds cooks. Their waypoints are those of a room, seen from where the figure is put in it.</summary>
static class ChefFigure
{
    public static readonly Vector2 Origin = new(-100, -50);

    /// <summary>Where their feet are, below the room's middle.</summary>
    const float Ground = -240;

    const float Rest = 250, Stove = 310, Tables = 510, Door = 760;

    public static GenericCharacterAnimator Build(this ChefTemplate template, Transform parent)
    {
        var root = SceneObject.Rect(template.name, parent, active: false);
        root.RectTransform!.SizeDelta = Vector2.Zero;
        var body = SceneObject.Rect("body", root.Transform);
        body.RectTransform!.SizeDelta = Vector2.Zero;
        body.RectTransform.AnchoredPosition = At(Rest);
        var picture = SceneObject.Rect("picture", body.Transform);
        picture.AddComponent<Image>(static image => image.RaycastTarget = false);
        body.AddComponent<ChefBody>(it => (it.picture, it.Look) = (picture.GetComponent<Image>()!, template));
        var figure = root.AddComponent<GenericCharacterAnimator>(it =>
        {
            it.animator = body.AddComponent<Animator>(static animator => animator.Controller = ChefStates.Make());
            it.waypoints = Waypoints(root.Transform);
        });
        root.SetActive(true);
        return figure;
    }

    static WaypointState[] Waypoints(Transform root)
    {
        var (rest, stove, tables, door) = (Place("rest", Rest), Place("stove", Stove), Place("tables", Tables), Place("door", Door));
        return
        [
            new() { transform = rest, animations = [Go(stove, 1, 1)] },
            new()
            {
                transform = stove, facingMode = FacingMode.ForceFaceLeft,
                animations = [new() { targetTransform = stove, animationID = "Work", cycles = 5, probability = 0.7f },
                    Go(tables, 4, 0.2f), Go(door, 9, 0.1f)],
            },
            new()
            {
                transform = tables,
                animations = [Go(stove, 4, 0.7f), new() { targetTransform = tables, animationID = "Idle", probability = 0.3f }],
            },
            new() { transform = door, animations = [Go(stove, 9, 1)] },
        ];

        Transform Place(string name, float x)
        {
            var place = SceneObject.Rect(name, root).RectTransform!;
            (place.SizeDelta, place.AnchoredPosition) = (Vector2.Zero, At(x));
            return place;
        }

        static AnimationProbability Go(Transform target, int cycles, float probability) =>
            new() { targetTransform = target, animationID = "Walk", cycles = cycles, probability = probability };
    }

    /// <summary>A place on the room's floor, counted from its left wall, as the figure sees it.</summary>
    static Vector2 At(float x) => new Vector2(x - FloorLook.Width / 2, Ground) - Origin;
}

/// <summary>
/// The pictures of a cook's body. It moves by few, clear poses: a window without a graphics card pays for every one of them.
/// </summary>
sealed class ChefBody : Component
{
    public const float StepSeconds = 0.18f;

    const float RockingDegrees = 3, RocksPerSecond = 2;
    const int PosesPerRock = 6;

    /// <summary>How a cook looks in the lift, which lies further back.</summary>
    const float FarScale = 0.84f, FarHeight = 34;

    /// <summary>The stool stands a little to the right of where the cook stood.</summary>
    const float StoolDistance = 12;

    public Image picture = null!;

    string pose = "Idle";
    double since;

    public ChefTemplate Look
    {
        get;
        set
        {
            field = value;
            ShowPose();
        }
    } = new();

    /// <summary>Seconds that a cook without work keeps standing before taking the stool.</summary>
    public float Patience { get; set; }

    /// <summary>From 0, in front, to 1, in the lift.</summary>
    public float Depth
    {
        get;
        set
        {
            field = value;
            var scale = 1 + (FarScale - 1) * value;
            picture.Transform.LocalScale = new Vector3(scale, scale, 1);
            ShowPose();
        }
    }

    public void Show(string pose)
    {
        (this.pose, since) = (pose, Time.Now);
        ShowPose();
    }

    protected override void OnUpdate()
    {
        if (pose != "Idle")
            ShowPose();
    }

    void ShowPose()
    {
        var time = Time.Now - since;
        var isAsleep = pose == "Sleep" && time >= Patience && Look.sleep is not null;
        var sprite = pose switch
        {
            "Walk" => (int)(time / StepSeconds) % 2 == 0 ? Look.walk1 : Look.walk2,
            "Work" => Look.work,
            _ => isAsleep ? Look.sleep : null,
        } ?? Look.stand;
        if (picture.Sprite != sprite && sprite is not null)
        {
            picture.Sprite = sprite;
            picture.RectTransform.SizeDelta = sprite.Rect.Size;
            picture.RectTransform.Pivot = sprite.Pivot / sprite.Rect.Size;
        }

        picture.RectTransform.AnchoredPosition = new Vector2(isAsleep ? StoolDistance : 0, Depth * FarHeight);
        picture.Transform.LocalRotation = pose == "Work"
            ? RockingDegrees * MathF.Sin(MathF.Tau * (int)(time * RocksPerSecond * PosesPerRock) / PosesPerRock)
            : 0;
    }
}
