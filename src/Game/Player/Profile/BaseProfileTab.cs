namespace Harbinet.Players;

/// <summary>A page of a profile. It draws itself once for each player that it is given, when it is first seen.</summary>
public abstract class BaseProfileTab : Component
{
    RuzuraDeze? _user;
    bool _initialized;

    public RuzuraDeze? UserToDisplay
    {
        get => _user;
        set
        {
            if (value == _user)
                return;
            (_user, _initialized) = (value, false);
            if (value is not null && IsActiveAndEnabled)
                Initialize();
        }
    }

    /// <summary>For drawing, which happens only when there is one.</summary>
    protected RuzuraDeze User => _user!;

    public void Initialize()
    {
        _initialized = true;
        SetupTabGraphics();
    }

    public void Reset() => UserToDisplay = null;

    /// <summary>It will draw itself again when it is next shown.</summary>
    public void ResetGraphics() => _initialized = false;

    protected abstract void SetupTabGraphics();

    protected override void OnEnable()
    {
        if (_user is not null && !_initialized)
            Initialize();
    }
}
