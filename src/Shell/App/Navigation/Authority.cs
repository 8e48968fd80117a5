namespace Zivazo;

public enum AuthorityDirective
{
    Continue = 0,

    /// <summary>A popup is shown; the remaining checks wait for the next visit.</summary>
    Break = 1,
}

public interface IAuthority
{
    /// <summary>The higher, the earlier it is asked.</summary>
    float Priority { get; }
}

/// <summary>An authority that is asked at the entry point <typeparamref name="T"/>.</summary>
public interface IEntryPointHandler<in T> : IAuthority
{
    AuthorityDirective Execute(T entryPoint);
}

/// <summary>A panel was entered.</summary>
public readonly struct EnterPanel;

/// <summary>The home screen is the active one again after a popup.</summary>
public readonly struct CloseHomePopup;

/// <summary>The help desk was opened.</summary>
public readonly struct ContactUsEntryPoint;

/// <summary>
/// Decides whether a popup is due when the player arrives somewhere. It stands below an <see cref="AuthorityRunner"/> and is an
/// <see cref="IEntryPointHandler{T}"/> for each entry point that it answers.
/// </summary>
public abstract class Authority : Component, IAuthority
{
    public abstract float Priority { get; }

    /// <summary>News, an offer or a hint for which the player hasn't asked. It stays due while the player is left in peace.</summary>
    public virtual bool CanWait => false;
}

/// <summary>On a root object of any loaded scene, it is asked by every runner.</summary>
public abstract class CrossSceneAuthority : Authority;
