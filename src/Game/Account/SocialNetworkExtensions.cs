using Harbinet.Analytics.Events;
using Login = Harbinet.Analytics.Events.ProfileLoginsocial_SocialNetwork;

namespace Zivazo;

/// <summary>What the server and analytics call the social networks.</summary>
public static class SocialNetworkExtensions
{
    static readonly Dictionary<SocialNetwork, string> Codes = new()
    {
        [SocialNetwork.Facebook] = "FB",
        [SocialNetwork.GooglePlus] = "GP",
        [SocialNetwork.SignInWithApple] = "AP",
        [SocialNetwork.FacebookLimited] = "FBL",
    };

    /// <exception cref="KeyNotFoundException">An account code has none.</exception>
    public static string Code(this SocialNetwork network) => Codes[network];

    public static Login ToAnalyticsLogin(this SocialNetwork network) => network switch
    {
        SocialNetwork.GooglePlus => Login.gplay,
        SocialNetwork.HarbinetID => Login.harbinetid,
        SocialNetwork.SignInWithApple => Login.applesignin,
        SocialNetwork.FacebookLimited => Login.facebooklimited,
        _ => Login.facebook,
    };

    public static ProfileLogoutsocial_SocialNetwork ToAnalyticsLogout(this SocialNetwork network) =>
        Enum.Parse<ProfileLogoutsocial_SocialNetwork>(network.ToAnalyticsLogin().ToString());
}
