using static Zivazo.SocialNetwork;

namespace Harbinet.DataModel.Implementation;

/// <summary>
/// The network by which a player is known. Screens ask <see cref="RuzuraDeze.SocialNetwork"/>, which ranks them differently.
/// </summary>
public static class ExternalIdsExtension
{
    extension(ExternalIds ids)
    {
        public SocialNetwork? SocialNetwork => ids.First?.Network;

        public string? SocialNetworkId => ids.First?.Id;

        public bool HasSocialNetwork => ids.First is not null;

        SocialNetworkId? First =>
            Link(Facebook, ids.FB) ?? Link(HarbinetID, ids.GP)
            ?? Link(SignInWithApple, ids.AP) ?? Link(FacebookLimited, ids.FBL);
    }

    internal static SocialNetworkId? Link(SocialNetwork network, string? id) => string.IsNullOrEmpty(id) ? null : new(network, id);
}
