namespace Harbinet.Ui;

/// <summary>The screen as it was when a popup opened, out of focus. It is taken anew when the window changes.</summary>
public sealed class BlurredScreen : Component
{
    /// <summary>Each of its pixels stands for so many of the screen's, each way.</summary>
    const int Coarseness = 6;

    const float Softness = 7;

    int takeIn;

    /// <summary>Fades the popup, which must not be in its own picture.</summary>
    public CanvasGroup Group { get; set; } = null!;

    /// <summary>The screen as it is now, small and soft. The caller destroys it.</summary>
    /// <param name="belowLayer">Leaves out this sorting layer and those in front of it.</param>
    public static RenderTexture Snapshot(string? belowLayer = null)
    {
        var picture = FrameRenderer.Capture(Math.Max(1, Screen.Width / Coarseness), Math.Max(1, Screen.Height / Coarseness), belowLayer);
        picture.Blur(Softness);
        picture.IsKeptSpread = true;
        return picture;
    }

    protected override void OnEnable()
    {
        Screen.Resized += TakeSoon;
        Take();
    }

    protected override void OnDisable()
    {
        Screen.Resized -= TakeSoon;
        Destroy(GetComponent<RawImage>()?.Texture);
    }

    protected override void OnUpdate()
    {
        if (takeIn > 0 && --takeIn == 0)
            Take();
    }

    /// <summary>The screen below first finds its places in the changed window.</summary>
    void TakeSoon() => takeIn = 2;

    void Take()
    {
        var unseen = Leaving().Append(Group).Distinct().Select(static group => (Group: group, group.Alpha)).ToList();
        unseen.ForEach(static it => it.Group.Alpha = 0);
        var picture = Snapshot();
        unseen.ForEach(static it => it.Group.Alpha = it.Alpha);
        var image = SceneObject.GetOrAdd<RawImage>();
        Destroy(image.Texture);
        image.Texture = picture;
        image.RaycastTarget = false;
    }

    /// <summary>A dialog that makes way for this one would stay behind it as a ghost.</summary>
    IEnumerable<CanvasGroup> Leaving() =>
        Transform.Root.GetComponentsInChildren<Popup>().Where(static popup => !popup.IsOpen)
            .Select(static popup => popup.GetComponent<CanvasGroup>()!);
}
