namespace Zivazo;

/// <summary>A title that shrinks away when it is pressed.</summary>
public sealed class ScaleTitle : Component
{
    const double Seconds = 0.2;

    /// <summary>Holds the title.</summary>
    public Transform? socket;

    protected override void OnEnable() => ListenWhileEnabled(GetComponent<Button>()?.OnClick, Shrink);

    void Shrink()
    {
        if (socket.IsPresent() && socket.ChildCount > 0)
            socket.GetChild(0).TweenScale(Vector3.Zero, Seconds);
    }
}
