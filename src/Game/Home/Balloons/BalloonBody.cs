namespace BalloonSystem;

/// <summary>The paper of a balloon: as large as what it holds, with a pointer on each side of which one is seen.</summary>
public sealed class BalloonBody : Component
{
    /// <summary>The pointer keeps this far from the round corners.</summary>
    const float Corner = 60;

    static readonly Dictionary<Orientation, Vector2> PositionPivotMap = new()
    {
        [Orientation.Up] = new(0.5f, 0), [Orientation.Left] = new(1, 0.5f),
        [Orientation.Right] = new(0, 0.5f), [Orientation.Down] = new(0.5f, 1),
    };

    /// <summary>
    /// Each entry is named after the edge's own side: the pointer at the bottom, seen when the balloon is up, takes "down".
    /// </summary>
    static readonly Dictionary<Orientation, Vector2> TrianglePositionMap = new()
    {
        [Orientation.Up] = new(0, -19), [Orientation.Left] = new(24, 0), [Orientation.Right] = new(-24, 0), [Orientation.Down] = new(0, 35),
    };

    public CanvasGroup group = null!;
    public AnimationParameters<float> fadeEnterAnimParams = new() { duration = 0.2f, startValue = 0, endValue = 1 };
    public AnimationParameters<float> fadeExitAnimParams = new() { duration = 0.15f, startValue = 1, endValue = 0 };
    public AnimationParameters<Vector3> scaleEnterAnimParams = Swell(0.2f, Ease.OutBack);
    public AnimationParameters<Vector3> scaleExitAnimParams = Swell(0.125f, Ease.InBack);

    TutorialBalloonTriangle[] triangles = [];
    TutorialBalloonTriangle pointer;
    float pointerShare;

    /// <summary>The parts stand one below the other.</summary>
    public static Element Build(params Element[] parts) => parent =>
    {
        var built = Column(14, parts).Named("Balloon").Size(0, 0).Hidden()(parent);
        var column = built.GetComponent<VerticalLayoutGroup>()!;
        (column.Padding, column.ChildForceExpandWidth) = (new Padding(58, 58, 41, 58), false);
        built.AddComponent<ContentSizeFitter>(static fitter => fitter.HorizontalFit = fitter.VerticalFit = FitMode.PreferredSize);
        var paper = Area(Area(Around("ui/shadow-button", 0.45f, 0.6f), Picture("ui/balloon").Fill()).Fill(24, 30, 24, 19))
            .OutsideLayout()(built.Transform);
        paper.Transform.SetAsFirstSibling();
        built.AddComponent<BalloonBody>(body => (body.group, body.triangles) = (built.AddComponent<CanvasGroup>(),
        [
            Triangle(Picture("ui/balloon-tail-down").Named("triangleBottom").At(new Vector2(0.5f, 0)), Orientation.Up, Orientation.Down),
            Triangle(Picture("ui/balloon-tail-up").Named("triangleTop").At(new Vector2(0.5f, 1)), Orientation.Down, Orientation.Up),
            Triangle(Picture("ui/balloon-tail-side").Named("triangleLeft").At(new Vector2(0, 0.55f)), Orientation.Right, Orientation.Left),
            Triangle(Picture("ui/balloon-tail-side").Named("triangleRight").At(new Vector2(1, 0.55f)).Mirrored(),
                Orientation.Left, Orientation.Right),
        ]));
        return built;

        TutorialBalloonTriangle Triangle(Element picture, Orientation shownFor, Orientation edge) =>
            new(picture(paper.Transform).RectTransform!, shownFor, TrianglePositionMap[edge]);
    };

    /// <summary>Appears on one side of its place, and takes the size of what it holds now.</summary>
    /// <param name="share">Where the pointer stands along its side, from 0 to 1.</param>
    public void Open(Orientation orientation, float share)
    {
        SceneObject.SetActive(true);
        RectTransform.Pivot = PositionPivotMap[orientation];
        LayoutRebuilder.ForceRebuildImmediate(RectTransform);
        foreach (var triangle in triangles)
            triangle.rectTransform.SceneObject.SetActive(triangle.balloonOrientation == orientation);
        (pointer, pointerShare) = (Array.Find(triangles, triangle => triangle.balloonOrientation == orientation), share);
        Aim(Vector2.Zero);
    }

    /// <summary>Steps in from the edges of the window; the pointer stays on its target.</summary>
    public void StayInside(RectTransform window)
    {
        var least = window.InverseTransformPoint(Transform.Position.AsVector2()) + RectTransform.Rect.Min;
        var room = window.Rect;
        var shift = Vector2.Max(room.Min, Vector2.Min(least, room.Max - RectTransform.Size)) - least;
        RectTransform.AnchoredPosition += shift;
        Aim(shift);
    }

    public void Enter() => Animate(fadeEnterAnimParams, scaleEnterAnimParams, null);

    public void Exit(Action? gone) => Animate(fadeExitAnimParams, scaleExitAnimParams, gone);

    public void Stop()
    {
        Tweens.Kill(group);
        Tweens.Kill(Transform);
    }

    void Animate(AnimationParameters<float> fade, AnimationParameters<Vector3> scale, Action? done)
    {
        Stop();
        Transform.DoPunchScaleWithParams(scale);
        group.DoFadeWithParams(fade, done);
    }

    void Aim(Vector2 shift)
    {
        var size = RectTransform.Size;
        var reach = Vector2.Max(Vector2.Zero, size / 2 - new Vector2(Corner));
        var along = size * (pointerShare - 0.5f);
        if (shift != Vector2.Zero)
            along = Vector2.Clamp(along - shift, -reach, reach);
        pointer.rectTransform.AnchoredPosition =
            pointer.offset.X == 0 ? pointer.offset with { X = along.X } : pointer.offset with { Y = along.Y };
    }

    static AnimationParameters<Vector3> Swell(float seconds, Ease ease) =>
        new() { duration = seconds, ease = ease, startValue = Vector3.One, endValue = new Vector3(0.1f, 0.1f, 0) };
}

/// <summary>A pointer, the orientation for which it is seen, and its place on its edge.</summary>
public readonly record struct TutorialBalloonTriangle(RectTransform rectTransform, Orientation balloonOrientation, Vector2 offset);
