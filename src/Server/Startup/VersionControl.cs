namespace Harbinet.Server.Startup;

/// <summary>Tells a starting game of maintenance, and of updates that it should or must take.</summary>
sealed class VersionControl : Feature
{
    protected internal override void SetUp(Setup setup)
    {
        var notices = Server.Catalogue.Read<Notices>("version");
        setup.Module("VersionControl", _ => notices);
    }

    sealed record Notices(Notice recommended, Notice required, Notice maintenance);

    sealed record Notice(string version, bool isActive, string descriptionKey, bool hasTimer, string endDate);
}
