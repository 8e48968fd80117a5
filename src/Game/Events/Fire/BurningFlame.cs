namespace Harbinet.Events;

/// <summary>The lit fire: three pictures in turn.</summary>
sealed class BurningFlame : Component
{
    const int FramesPerSecond = 8;

    Sprite[] frames = [];
    Image image = null!;

    public static Element Build(float height) => Icon("fire/flame-1", height).With<BurningFlame>();

    protected override void OnWakeUp() =>
        (image, frames) = (GetComponent<Image>()!, [Sprites.Get("fire/flame-1"), Sprites.Get("fire/flame-2"), Sprites.Get("fire/flame-3")]);

    protected override void OnUpdate()
    {
        var frame = frames[(long)(Time.RealtimeSinceStartup * FramesPerSecond) % frames.Length];
        if (image.Sprite != frame)
            image.Sprite = frame;
    }
}
