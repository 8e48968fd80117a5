namespace Harbinet.Ui;

/// <summary>Finds its place when it appears, and again whenever the window changes.</summary>
public abstract class WindowFollower : Component
{
    /// <summary>Goes where it belongs in the window as it is now.</summary>
    public abstract void FindPlace();

    protected override void OnEnable()
    {
        Screen.Resized += FindPlace;
        FindPlace();
    }

    protected override void OnDisable() => Screen.Resized -= FindPlace;
}
