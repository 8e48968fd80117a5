namespace Harbinet.MiniGames;

/// <summary>The step of a sequence that lets the ball hop down a path.</summary>
public sealed class PlinkoFallTweenAction
{
    public double delay;
    public SceneObject target = null!;
    public float jumpDuration = 0.3f;

    /// <summary>How high a hop is: x between points at one height, y on the way down.</summary>
    public Vector2 jumpPower = new(70, 40);

    /// <summary>Even time, so that the ball falls as everything does.</summary>
    public AnimationCurve jumpCurve = AnimationCurve.Linear((0, 0), (1, 1));

    Vector3? before;

    /// <summary>In the world; set before each drop, and while the ball falls if the board moves.</summary>
    public Vector3[] Path { get; set; } = [];

    /// <summary>Hears of each point that the ball has hopped to.</summary>
    public Action<Vector3>? Landed { get; set; }

    public AnimationStep Step => new("", _ => Build(), Delay: delay);

    public void Reset()
    {
        if (before is { } place)
            target.Transform.Position = place;
    }

    Sequence Build()
    {
        before = target.Transform.Position;
        var fall = new Sequence();
        for (var i = 0; i < Path.Length; i++)
            fall.Append(i == 0 ? target.Transform.TweenMove(Path[0], jumpDuration).SetEase(Ease.InCubic) : Jump(i));
        return fall;
    }

    Tween Jump(int point)
    {
        var turned = 0f;
        return Tweens.To(static () => 0f, share =>
        {
            var (from, to) = (Path[point - 1], Path[point]);
            // Heights are in the board's units.
            var up = (MathF.Abs(to.Y - from.Y) < float.Epsilon ? jumpPower.X : jumpPower.Y)
                * MathF.Abs(target.Transform.Parent!.LocalToWorld.M22);
            var roll = -MathF.Sign(to.X - from.X) * 110f;
            target.Transform.Position = Vector3.Lerp(from, to, share) + new Vector3(0, 4 * up * share * (1 - share), 0);
            target.Transform.LocalRotation += roll * (share - turned);
            turned = share;
        }, 1, jumpDuration).SetEase(jumpCurve).OnStart(() => turned = 0).OnComplete(() =>
        {
            FXController.Instance?.PlaySoundSparingly(point == Path.Length - 1 ? SoundId.plinkoHole : SoundId.plinkoBounce);
            Landed?.Invoke(Path[point]);
        });
    }
}
