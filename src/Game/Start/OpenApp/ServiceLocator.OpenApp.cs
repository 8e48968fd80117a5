using Harbinet.Events;
using Harbinet.Support;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class OpenAppLocator
{
    extension(ServiceLocator)
    {
        public static IAppDetails AppDetails => Kept<AppDetails>();
        public static IDeviceDetails DeviceDetails => Kept<DeviceDetails>();

        /// <summary>The player's variant of each A/B test; none before the server has told them.</summary>
        public static IReadOnlyDictionary<string, string> AbTests
        {
            get => Existing<IReadOnlyDictionary<string, string>>() ?? new Dictionary<string, string>();
            private set => Keep(value);
        }

        public static IReadOnlyList<string> Audiences { get => Existing<IReadOnlyList<string>>() ?? []; private set => Keep(value); }

        /// <summary>Other people play on this server.</summary>
        public static bool HasCompany
        {
            get => Existing<Company>() is { IsThere: true };
            set => Keep(new Company(value));
        }

        public static CurrencyResetHandler CurrencyResetHandler => Attached<CurrencyResetHandler>();
        public static LapsedGoods LapsedGoods => Kept<LapsedGoods>();
        public static RateUsV2DataModel RateUsV2DataModel => Attached<RateUsV2DataModel>();

        internal static DeviceGuard DeviceGuard => Attached<DeviceGuard>();
        internal static LastWarning LastWarning => Attached<LastWarning>();

        public static void OnOpenAppDataReceived(RuzuraDeze user, Dictionary<string, string>? abTests, string[] audiences)
        {
            (ServiceLocator.AbTests, ServiceLocator.Audiences) = (abTests ?? [], audiences);
            (ServiceLocator.UserManager as IDisposable)?.Dispose();
            ServiceLocator.UserManager = new UserManager(user);
            ServiceLocator.StartAnalytics(user, abTests, audiences);
        }
    }

    sealed record Company(bool IsThere);
}
