namespace Harbinet.Account;

/// <summary>The services of this area that every start makes.</summary>
static class AccountServices
{
    public static object[] Providers(SceneObject holder) =>
    [
        new ATTServiceProvider(),
        holder.AddComponent<ConsentPlatformConsentProvider>(provider => provider.platform = holder.AddComponent<ConsentPlatform>()),
        new ZivazoAfterGSMigrationClient(), new DefaultBackendMigrationClient(), new SorvelMigrationService(), new ZivazoMigrationUX(),
    ];
}
