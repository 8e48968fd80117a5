namespace Zivazo;

/// <summary>What a press can be told.</summary>
public static class AnimatorParams
{
    public const string Idle = "Idle";
    public const string Concluded = "Concluded";
    public const string OnGoing = "OnGoing";
    public const string Redeem = "Redeem";

    public static readonly string[] All = [Idle, Concluded, OnGoing, Redeem];
}

/// <summary>
/// The picture of a press: it stands still, works, or shows its coupons. It moves by few, clear poses, since a window without a graphics
/// card pays for every one of them.
/// </summary>
public sealed class FactoryPress : Component
{
    const float PoseSeconds = 0.4f, TurnSeconds = 2;
    const int PosesPerTurn = 10;

    string key = "";
    bool isWorking;
    double since;
    Image picture = null!;
    Transform wheel = null!;

    [SceneTemplate("factory-press-small")]
    public static Element Small() => Build("small");

    [SceneTemplate("factory-press-medium")]
    public static Element Medium() => Build("medium");

    [SceneTemplate("factory-press-large")]
    public static Element Large() => Build("large");

    protected override void OnUpdate()
    {
        if (isWorking)
            Pose(Time.Now - since);
    }

    static Element Build(string size) => Picture($"factory/press-{size}").Named("press")
        .Do(built => built.Transform.Build(Picture("factory/wheel").At(built.RectTransform!.Pivot, 96, 72).Named("wheel")))
        .With<FactoryPress>(press =>
            (press.key, press.picture, press.wheel) =
                ($"factory/press-{size}", press.GetComponent<Image>()!, press.Transform.Find("wheel")!))
        .With<Animator>(static animator => animator.Controller = States());

    /// <summary>Each press has states of its own, since its card listens to them.</summary>
    static AnimatorController States()
    {
        var squash = new AnimationClip(AnimatorParams.Redeem)
            .Animate<Transform>("", AnimationCurve.Smooth((0, 1), (0.1f, 0.94f), (0.3f, 1.02f), (0.4f, 1)), static (press, share) =>
                press.LocalScale = press.LocalScale with { Y = press.LocalScale.X * share });
        var states = new AnimatorController()
            .State(AnimatorParams.Idle, Showing("", isWorking: false))
            .State(AnimatorParams.OnGoing, Showing("", isWorking: true))
            .State(AnimatorParams.Concluded, Showing("-done", isWorking: false), 1, new StateMachineBehaviourLifeCycleEvents())
            .State(AnimatorParams.Redeem, squash);
        foreach (var state in AnimatorParams.All)
            states.Go(null, state, on: state);
        return states;
    }

    static AnimationClip Showing(string ending, bool isWorking) => new AnimationClip(ending).Call(0, animator =>
    {
        var press = animator.GetComponent<FactoryPress>()!;
        (press.isWorking, press.since) = (isWorking, Time.Now);
        press.picture.Sprite = Sprites.Get(press.key + ending);
    });

    void Pose(double time)
    {
        var sprite = Sprites.Get((int)(time / PoseSeconds) % 2 == 0 ? key + "-working" : key);
        if (picture.Sprite != sprite)
            picture.Sprite = sprite;
        var angle = -360f * ((int)(time / TurnSeconds * PosesPerTurn) % PosesPerTurn) / PosesPerTurn;
        if (wheel.LocalRotation != angle)
            wheel.LocalRotation = angle;
    }
}

/// <summary>The print shop and its printer.</summary>
static class FactoryLook
{
    [SceneTemplate("factory-room")]
    public static Element Room() => Backdrop("factory/background").Out<Backdrop>(static room => room.KeptWhenVeryWide = 0.5f);

    [SceneTemplate("factory-fox")]
    public static Element Fox() => Picture("factory/fox-waving").At(new Vector2(0.5f, 0)).Named("fox");

    [SceneTemplate("factory-over")]
    public static Element Over() => Stage("plum", Picture("ui/rays", Color.White.WithAlpha(0.45f)).Size(1100, 1100).At(new Vector2(0.5f)));

    [SceneTemplate("factory-prize")]
    public static Element Prize() => Icon("icons/coupon-season", 150).At(new Vector2(0.5f), pivot: new Vector2(0.5f));
}
