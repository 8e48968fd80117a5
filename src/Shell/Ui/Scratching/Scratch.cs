using System.Collections;
using Harbinet.Foundation.Async;

namespace Harbinet.FoundationEngine;

public class ScratchEngineEvent : SceneEvent<Scratch>;

/// <summary>
/// A layer that the player scratches off with the pointer. When enough of it is gone, the rest opens by itself. It needs an
/// image beside it, which shows the layer, and <see cref="Hide"/> before the first scratch.
/// </summary>
public class Scratch : Component, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>The radius of what one touch scratches off, in interface units.</summary>
    public int fingerSize = 10;

    /// <summary>Pixels of the layer for each interface unit.</summary>
    public float resolutionRatio = 1;

    /// <summary>The longest way between two touches of a stroke, in screen pixels.</summary>
    public float interpolationDelta = 5;

    /// <summary>Only every so many drag events are heard.</summary>
    public int eachXframes = 1;

    /// <summary>The share that must be gone for the rest to open.</summary>
    public float completedThreshold = 0.8f;

    public FillMethod revealingType = FillMethod.Radial360;

    /// <summary>Seconds.</summary>
    public float revealingDuration = 0.5f;

    public Color noAlpha = Color.Clear;

    public ScratchEngineEvent ScratchStart = new();
    public ScratchEngineEvent ScratchDone = new();

    ScratchLayer? layer;
    bool inited, dragging, done;
    Vector2? lastPos;
    int mFrame, timesHidden;

    Image Picture =>
        GetComponent<Image>() ?? throw new InvalidOperationException($"'{Name}' needs an image to show the layer that is scratched off.");

    /// <summary>The share that is scratched off.</summary>
    public float CalculateProgress() => layer?.Progress ?? 0;

    /// <summary>Covers everything again; from now on it can be scratched off.</summary>
    public void Hide()
    {
        SceneObject.SetActive(true);
        timesHidden++;
        layer?.Cover();
        Picture.FillAmount = 1;
        inited = true;
        dragging = done = false;
    }

    /// <summary>Opens what is still covered.</summary>
    public Promise Show(bool instant)
    {
        if (!instant)
            return PromiseRoutine.ToPromise(Reveal(), this);
        SceneObject.SetActive(false);
        return Promise.Fulfilled();
    }

    protected override void OnStart()
    {
        var size = RectTransform.GetSize() * resolutionRatio;
        layer =
            new ScratchLayer((int)MathF.Round(size.X), (int)MathF.Round(size.Y), (int)MathF.Round(resolutionRatio * fingerSize), noAlpha);
        Picture.Sprite = new Sprite(layer.Texture);
    }

    protected override void OnDestroy() => Destroy(layer?.Texture);

    public void OnBeginDrag(PointerEvent e)
    {
        if (done)
            return;
        dragging = true;
        lastPos = e.Position;
        ScratchStart.Invoke(this);
    }

    public void OnDrag(PointerEvent e)
    {
        if (done || !dragging || !inited || layer is null || ++mFrame < eachXframes)
            return;
        mFrame = 0;
        if (lastPos is { } from)
            Stroke(e, from);
        else if (IsInsideMask(LocalPoint(e, e.Position)))
            layer.Stamp(PixelAt(LocalPoint(e, e.Position)));
        layer.Texture.Apply();
        lastPos = e.Position;
    }

    public void OnEndDrag(PointerEvent e)
    {
        dragging = false;
        lastPos = null;
        if (!inited || done || CalculateProgress() < completedThreshold)
            return;
        Show(instant: false);
        done = true;
        ScratchDone.Invoke(this);
    }

    /// <summary>The end of the way is the start of the next stroke and is scratched off then.</summary>
    void Stroke(PointerEvent e, Vector2 from)
    {
        for (var way = e.Position - from; way.LengthSquared() >= 1e-10f; way = e.Position - from)
        {
            layer!.Stamp(PixelAt(LocalPoint(e, from)));
            from = way.Length() <= interpolationDelta ? e.Position : from + Vector2.Normalize(way) * interpolationDelta;
        }
    }

    /// <summary>Measured from the middle of the layer.</summary>
    Vector2 LocalPoint(PointerEvent e, Vector2 screenPoint) =>
        Transform.InverseTransformPoint(e.ToWorld(screenPoint)) - RectTransform.Rect.Center;

    bool IsInsideMask(Vector2 point)
    {
        var half = layer!.Size / resolutionRatio * 0.5f;
        return MathF.Abs(point.X) <= half.X && MathF.Abs(point.Y) <= half.Y;
    }

    (int X, int Y) PixelAt(Vector2 point)
    {
        var pixel = point * resolutionRatio + layer!.Size * 0.5f;
        return ((int)MathF.Round(pixel.X), (int)MathF.Round(pixel.Y));
    }

    IEnumerator Reveal()
    {
        var picture = Picture;
        picture.ImageType = ImageType.Filled;
        picture.FillMethod = revealingType;
        var start = picture.FillAmount;
        var time = timesHidden;
        for (var share = 0f; share < 1;)
        {
            share += Time.DeltaTime / revealingDuration;
            picture.FillAmount = start * (1 - Math.Clamp(share, 0, 1));
            yield return null;
            // Covered again in the meantime: the new layer stays.
            if (time != timesHidden)
                yield break;
        }

        picture.FillAmount = 0;
    }
}
