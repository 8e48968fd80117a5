namespace Harbinet.Restaurant;

/// <summary>Small clouds that rise and fade, one after the other: steam over a stove, dust about a building site.</summary>
public sealed class Steam : Component
{
    /// <summary>Seconds of one cloud. It moves in steps, as few as the eye forgives.</summary>
    const float Seconds = 2.4f;
    const int Steps = 30;

    public Image[] clouds = [];
    public float rise = 100;

    Vector2[]? places;

    public static Element Build(string picture, float rise, params Vector2[] places) => Kit.Area([.. places.Select(place =>
            Kit.Picture(picture, Color.White.WithAlpha(0)).At(new Vector2(0, 1), place.X, -place.Y, new Vector2(0.5f)))])
        .With<Steam>(it => (it.clouds, it.rise) = (it.GetComponentsInChildren<Image>(includeInactive: true), rise));

    /// <summary>One cloud that hides a change.</summary>
    public static void PuffAt(Transform place, Transform parent)
    {
        var cloud = Kit.Picture("restaurant/steam").Size(260, 260)(parent);
        cloud.Transform.Position = place.Position;
        cloud.Transform.LocalPosition += new Vector3(0, 140, 0);
        cloud.Transform.LocalScale = new Vector3(0.5f);
        cloud.Transform.TweenScale(1.5f, 0.7);
        cloud.GetComponent<Image>()!.TweenFade(0, 0.7).SetEase(Ease.InQuad).OnComplete(() => Destroy(cloud));
    }

    protected override void OnUpdate()
    {
        places ??= [.. clouds.Select(static cloud => cloud.RectTransform.AnchoredPosition)];
        for (var i = 0; i < clouds.Length; i++)
        {
            var time = (Time.Now / Seconds + (double)i / clouds.Length) % 1;
            var share = (int)(time * Steps) / (float)Steps;
            clouds[i].RectTransform.AnchoredPosition = places[i] + new Vector2(0, MathF.Round(rise * share));
            clouds[i].Color = Color.White.WithAlpha(share < 0.2f ? share * 4 : (1 - share));
        }
    }
}
