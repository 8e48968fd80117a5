using Harbinet.Account;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class AccountLocator
{
    extension(ServiceLocator)
    {
        public static SocialNetworkManager SocialManager { get => Kept<SocialNetworkManager>(); set => Keep(value); }
        public static LoginService LoginService => Kept<LoginService>();
        public static CloudDynamicLinkReceiver CloudDynamicLinkReceiver => Kept(static () =>
        {
            var links = new CloudDynamicLinkReceiver();
            ServiceLocator.FacebookLinkReceiver.AddListener(links.DynamicLinkReceived);
            return links;
        });
        public static ApplinkReceiver ApplinkReceiver => Kept(static () =>
        {
            var source = new ApplinkReceiver();
            source.AddListener(static link =>
            {
                if (ReferralLinkChecker.FindIn(link.OriginalString) is { } invitation)
                    ReferralLinkChecker.Kept = invitation.OriginalString;
                else if (link.Scheme == Harbinet.Ads.AttributionPlugIn.LinkScheme && !CloudDynamicLinkReceiver.IsInvitation(link))
                    ServiceLocator.CloudDynamicLinkReceiver.DynamicLinkReceived(link);
                else
                    ApplinkReceiver.TellUnreadable().Forget();
            });
            return source;
        });
        public static FacebookLinkReceiver FacebookLinkReceiver => Kept<FacebookLinkReceiver>();
        public static ReferralLinkSharer ReferralLinkSharer => Kept<ReferralLinkSharer>();

        [AtStart] static LoginKeeper LoginKeeper => Attached<LoginKeeper>();
    }
}
