using System.Globalization;

namespace Harbinet.Server.Startup;

/// <summary>Tells a starting game of maintenance, and of updates that it should or must take.</summary>
sealed class VersionControl : Feature
{
    const string File = "version";

    protected internal override void SetUp(Setup setup)
    {
        var notices = Server.Catalogue.Read<Notices>(File);
        // Games that can't read it would let everybody in.
        if (notices.maintenance is { isActive: true, hasTimer: true, endDate: var end } && !DateTime.TryParse(end, CultureInfo.InvariantCulture, out _))
            throw Catalogue.Fault(File, "maintenance", $"its endDate \"{end}\" is no date such as 2027-01-31T18:00:00Z");
        setup.Module("VersionControl", _ => notices);
    }

    sealed record Notices(Notice recommended, Notice required, Notice maintenance);

    sealed record Notice(string version, bool isActive, string descriptionKey, bool hasTimer, string endDate);
}
