namespace BalloonSystem;

/// <summary>Shows one tooltip at a time beside any element. A request is dropped while there is no view to show it.</summary>
public static class BalloonManager
{
    public delegate void ShowBalloon(BalloonParams balloonParams);

    public delegate void HideBalloon();

    public static event ShowBalloon? OnShow;
    public static event HideBalloon? OnHide;

    public static bool IsOpen => BalloonManagerBehaviour.Current is { IsOpen: true };

    public static void Show(BalloonParams balloonParams) => OnShow?.Invoke(balloonParams);

    public static void ShowWithDelay(BalloonParams balloonParams, TimeSpan delay) =>
        Tweens.Call(delay.TotalSeconds, () => ExceptionHandler.Guard(() => Show(balloonParams)));

    public static void Hide() => OnHide?.Invoke();
}
