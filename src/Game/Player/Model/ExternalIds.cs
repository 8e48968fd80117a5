using Zivazo;
using static Zivazo.SocialNetwork;

namespace Harbinet.DataModel.Implementation;

/// <summary>A player's ids at the social networks. An empty one is not linked.</summary>
public sealed class ExternalIds
{
    /// <summary>Facebook.</summary>
    public string? FB;

    /// <summary>Facebook's limited login.</summary>
    public string? FBL;

    /// <summary>Google Plus.</summary>
    public string? GP;

    /// <summary>Sign in with Apple.</summary>
    public string? AP;

    /// <summary>Screens ask <see cref="RuzuraDeze.SocialNetwork"/>, which ranks the networks differently.</summary>
    public SocialNetwork? SocialNetwork => First?.Network;

    public string? SocialNetworkId => First?.Id;

    public bool HasSocialNetwork => First is not null;

    SocialNetworkId? First =>
        Link(Facebook, FB) ?? Link(HarbinetID, GP)
        ?? Link(SignInWithApple, AP) ?? Link(FacebookLimited, FBL);

    public override string ToString() => Part("FB", FB) + Part("GP", GP) + Part("FBL", FBL) + Part("AP", AP);

    internal static SocialNetworkId? Link(SocialNetwork network, string? id) => string.IsNullOrEmpty(id) ? null : new(network, id);

    static string Part(string key, string? id) => string.IsNullOrEmpty(id) ? "" : $"{key}: {id}";
}
