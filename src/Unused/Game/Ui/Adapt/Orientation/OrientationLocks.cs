namespace Zivazo;

/// <summary>Start-up step: from now on the screen stands upright.</summary>
public sealed class LockToPortrait : AppLoadingOperation
{
    public override void Run()
    {
        OrientationManager.LandscapeAllowed = false;
        OrientationManager.PortraitAllowed = true;
        Completed = true;
    }
}

/// <summary>What a configuration says about holding the game upright, and in which time. Nothing acts on it yet.</summary>
[Serializable]
public sealed class LockGamePortraitConfig
{
    public bool forceLock;
    public SerializedDateTimeInterval visibility;

    public bool ForceLock => forceLock;

    public SerializedDateTimeInterval Visibility => visibility;
}

/// <summary>Marks in a scene which ways of standing are allowed there.</summary>
public sealed class LockOrientationManager : Component
{
    public bool portraitAllowed;
    public bool landscapeAllowed;
    public bool isLocked;

    /// <summary>Can be bound to events of scenes; locks nothing.</summary>
    public void LockOrientation(int orientation) { }
}
