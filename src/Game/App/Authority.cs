using Harbinet.Engine;

namespace Zivazo;

public enum AuthorityDirective
{
    Continue = 0,

    /// <summary>A popup is shown; the remaining checks wait for the next visit.</summary>
    Break = 1,
}

/// <summary>Decides on entering the home screen whether a popup is due. The checks run in the order of their priority.</summary>
public abstract class Authority : Component
{
    public abstract int Priority { get; }
    public abstract AuthorityDirective Execute();
}
