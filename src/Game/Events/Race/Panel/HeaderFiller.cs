using Harbinet.Engine;

namespace Harbinet.Events;

/// <summary>The race panel's head, at which the player feeds the horse.</summary>
public sealed class HeaderFiller : Component
{
    /// <summary>Given and not yet sent.</summary>
    public int _compulsiveDonation;

    public bool compulsiveDonation => _compulsiveDonation > 0;
}
