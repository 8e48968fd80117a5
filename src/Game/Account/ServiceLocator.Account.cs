using Harbinet.Account;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static SocialNetworkManager SocialManager { get => Kept<SocialNetworkManager>(); set => Keep(value); }
    public static LoginService LoginService => Kept<LoginService>();
    public static CloudDynamicLinkReceiver CloudDynamicLinkReceiver => Kept<CloudDynamicLinkReceiver>();
}
