namespace Harbinet.Server.Startup;

/// <summary>A language that is set for an account wins over the device's.</summary>
sealed class Languages : Feature
{
    protected internal override void SetUp(Setup setup) => setup.UserData("language", "");
}
