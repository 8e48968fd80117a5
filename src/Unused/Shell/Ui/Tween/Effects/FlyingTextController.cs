/*
 * Each time the component is enabled, it hides the content and starts a routine that waits out the
 * delay, shows the content, then moves and fades it frame by frame. Three curves, read at the
 * share of the duration gone by, give the way along each axis and the opacity. The routine reads
 * delay and target once, near its start, so they have to be set before that. At the end the
 * content either moves to its final parent or the component is destroyed.
 */
using System.Collections;

namespace Zivazo;

/// <summary>A text that flies to its target when it appears, such as the points of a won trick.</summary>
public sealed class FlyingTextController : Component
{
    /// <summary>From where the content lies; a target transform replaces it.</summary>
    public Vector2 targetOffset;
    public RectTransform? targetTransform;
    public float duration = 1;
    public float delay;
    public TextLabel text = null!;
    public SceneObject content = null!;

    // Over the share of the way.
    public AnimationCurve yDisplacementCurve = AnimationCurve.Of(Ease.OutQuad);
    public AnimationCurve xDisplacementCurve = AnimationCurve.Of(Ease.OutQuad);
    public AnimationCurve opacityCurve = AnimationCurve.Linear((0, 1), (0.7f, 1), (1, 0));

    /// <summary>Where the content goes on living.</summary>
    public Transform? finalParent;
    public bool dontDestroy = true;
    public float maxYDisplacementInWorldCoordinates = float.MaxValue;

    Vector2 initialPosition;
    Vector3 finalWorldPosition;

    public float FinalYInWorldCoordinates => finalWorldPosition.Y;

    public void SetText(string shown) => text.Text = shown;

    public void SetDelay(float seconds) => delay = seconds;

    protected override void OnEnable()
    {
        content.SetActive(false);
        StartRoutine(Fly());
    }

    protected override void OnDisable() => StopAllRoutines();

    IEnumerator Fly()
    {
        var moved = content.Transform;
        if (targetTransform.IsPresent())
        {
            var way = targetTransform.Position - moved.Position;
            targetOffset = new Vector2(way.X, way.Y);
        }

        initialPosition = new Vector2(moved.LocalPosition.X, moved.LocalPosition.Y);
        // Capped as the flight is: a start at 100, an offset of 300 and a cap of 350 give 350.
        finalWorldPosition =
            moved.LocalPosition with { Y = MathF.Min(moved.LocalPosition.Y + targetOffset.Y, maxYDisplacementInWorldCoordinates) };
        if (delay != 0)
            yield return new WaitForSeconds(delay);

        content.SetActive(true);
        // Ends when 0.01 seconds or less remain, or once the local Y reaches the cap. With a
        // duration of 1, a step of 0.03 from 0.98 makes the last share 1.01, so the curves can be
        // read slightly past 1.
        for (var t = 0f; duration - t > 0.01f && moved.LocalPosition.Y < maxYDisplacementInWorldCoordinates;)
        {
            t += Time.DeltaTime;
            var share = t / duration;
            moved.LocalPosition = new Vector3(
                initialPosition + targetOffset * new Vector2(xDisplacementCurve.Evaluate(share), yDisplacementCurve.Evaluate(share)), 0);
            text.Color = text.Color.WithAlpha(opacityCurve.Evaluate(share));
            yield return null;
        }

        if (!finalParent.IsPresent() || !dontDestroy)
            Destroy(this);
        else
            moved.SetParent(finalParent, worldPositionStays: true);
    }
}
