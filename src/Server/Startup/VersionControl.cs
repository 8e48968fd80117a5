using System.Globalization;

namespace Harbinet.Server.Startup;

/// <summary>Tells a starting game of maintenance, and of updates that it should or must take.</summary>
sealed class VersionControl : Feature
{
    const string File = "version";

    protected internal override void SetUp(Setup setup)
    {
        var notices = Server.Catalogue.Read<Notices>(File);
        // Maintenance is that of a server for others. Whoever finds one closed is offered the home server.
        if (Server.Settings.isHome)
            notices = notices with { maintenance = null };
        if (notices.maintenance is { isActive: true, hasTimer: true } maintenance)
        {
            if (!DateTime.TryParse(maintenance.endDate, CultureInfo.InvariantCulture,
                DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var end))
                throw Catalogue.Fault(
                    File, "maintenance", $"its endDate \"{maintenance.endDate}\" is no date such as 2027-01-31T18:00:00Z");
            // Games read "2/13/2027" by their own language, and those that can't would let everybody in.
            notices = notices with { maintenance = maintenance with { endDate = Window.Write(end) } };
        }

        setup.Module("VersionControl", _ => notices);
    }

    sealed record Notices(Notice recommended, Notice required, Notice? maintenance);

    sealed record Notice(string version, bool isActive, string descriptionKey, bool hasTimer, string endDate);
}
