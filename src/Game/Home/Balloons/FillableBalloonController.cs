namespace BalloonSystem;

/// <summary>A balloon that belongs to its screen and shows a row of pictures.</summary>
public sealed class FillableBalloonController : Component
{
    const float Seconds = 0.2f;

    public RectTransform balloonTransform = null!;
    public CanvasGroup balloonCanvasGroup = null!;
    public Image[] images = [];

    Sequence? motion;

    public void Fill(IReadOnlyList<Sprite>? sprites)
    {
        if (sprites is not { Count: > 0 })
        {
            Log.Warning("[SpriteBalloonController] No sprites provided to fill method");
            return;
        }

        for (var i = 0; i < images.Length; i++)
        {
            images[i].Sprite = sprites.ElementAtOrDefault(i);
            images[i].SceneObject.SetActive(i < sprites.Count);
        }

        Log.Info($"[SpriteBalloonController] Filled balloon with {sprites.Count} sprites");
    }

    public void ShowBalloon()
    {
        (balloonCanvasGroup.Alpha, balloonTransform.LocalScale) = (0, Vector3.Zero);
        Move(1, Ease.OutBack);
    }

    public void HideBalloon() => Move(0, Ease.InBack);

    protected override void OnDisable() => motion?.Kill();

    void Move(float end, Ease ease)
    {
        motion?.Kill();
        balloonCanvasGroup.BlocksRaycasts = end > 0;
        motion = new Sequence()
            .Append(balloonCanvasGroup.TweenFade(end, Seconds).SetEase(Ease.Linear))
            .Join(balloonTransform.TweenScale(end, Seconds).SetEase(ease));
    }
}
