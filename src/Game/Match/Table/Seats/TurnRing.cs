namespace ZivazoV2;

/// <summary>
/// The time left for a turn, as a sector of the ring around the portrait. The seconds come from outside; between them the
/// ring empties evenly.
/// </summary>
public sealed class TurnRing : Component
{
    double maximum;
    double left;
    double earliest;
    double shownStep = -1;

    public void SetUp(int seconds, int current)
    {
        maximum = Math.Max(1, seconds);
        left = current;
        earliest = current - 1;
    }

    /// <summary>
    /// A whole second has passed. The ring doesn't jump back for one that came late, and waits for a clock that stands still.
    /// </summary>
    public void SetTime(int seconds)
    {
        earliest = seconds - 1;
        if (Math.Abs(left - seconds) > 1)
            left = seconds;
    }

    protected override void OnEnable() => Show(true);

    protected override void OnDisable() => Show(false);

    protected override void OnUpdate()
    {
        left = Math.Max(Math.Max(0, earliest), left - Time.UnscaledDeltaTime);
        // A step smaller than a pixel of the ring isn't worth a drawing.
        var step = Math.Round(left / Math.Max(1, maximum) * 400);
        if (step == shownStep)
            return;
        shownStep = step;
        var image = GetComponent<Image>()!;
        var share = (float)Math.Clamp(left / Math.Max(1, maximum), 0, 1);
        image.FillAmount = share;
        image.Color = share < 0.25f ? Theme.Coral : share < 0.5f ? Theme.Sun : Theme.Mint;
    }

    void Show(bool visible)
    {
        if (GetComponent<Image>() is not { } image)
            return;
        image.ImageType = ImageType.Filled;
        image.FillMethod = FillMethod.Radial360;
        image.FillOrigin = 2;
        image.FillClockwise = true;
        image.Enabled = visible;
        shownStep = -1;
    }
}
