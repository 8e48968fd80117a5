using Harbinet.Economy;
using Harbinet.Zivazo.InsufficientFunds;
using Zivazo.CurrencyAnimation;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class EconomyLocator
{
    extension(ServiceLocator)
    {
        /// <summary>Also runs the routines of services that have no object of their own.</summary>
        [AtStart]
        public static CurrencyGainedAnimationsController CgaController => Attached<CurrencyGainedAnimationsController>();

        [AtStart]
        public static NewChestsManager NewChestsManager =>
            Downloader<NewChestsManager>(static it => it.bundleGroup = BundleGroup.NewChestsConfig);

        public static BankruptHelper BankruptHelper => Kept<BankruptHelper>();

        internal static RewardGainedAnimationManager RewardGainedAnimations => Attached<RewardGainedAnimationManager>();

        public static AppGraphics Graphics => Kept<AppGraphics>();

        public static ClientPrizeIcons ClientPrizeIcons => Kept<ClientPrizeIcons>();

        public static TextSpriteSheet ClientCurrencyIcons => TextIcons.Currencies;

        public static TextSpriteSheet TableUnlockIcons => TextIcons.TableUnlocks;
    }
}
