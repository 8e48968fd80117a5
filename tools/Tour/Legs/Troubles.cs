using System.Text.Json.Nodes;
using Harbinet.Robots;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>The server goes away, and comes back.</summary>
sealed class NoConnection : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        you.Wait(2);
        rig.Server.Stop();
        you.Spot("connection-lost").See("connection-lost");
        rig.RunUntil(() => rig.Shows("retry"), frame: MatchRoad.LongFrame);
        rig.ForgetErrors();
        you.See("try-again").Tap("contact").See("no-support");
        rig.Server.Start();
        // Before the game has tried again by itself.
        rig.Click("retry");
        you.Reach("HomePanel");
    }
}

/// <summary>The account is opened on another device.</summary>
sealed class SessionTaken : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        var twin = rig.NewTwin();
        var claim = new SetDeviceAuthenticatedEventDataInput { device = new() { id = "the other one" } };
        twin.Call<BaseDataOutput>(claim.EventName, claim);
        you.Reach("WarningPopup").See("warning");
    }
}

/// <summary>What the catalogue can put before the home: maintenance, and a newer version.</summary>
sealed class Closed : Leg
{
    public override RigOptions Start =>
        new() { Start = false, Server = static server => server.Catalogue.Edit("version", CloseForMaintenance) };

    public override void Walk(Tourist you, GameRig rig)
    {
        rig.Launch(wait: false);
        you.Reach("MaintenancePopup").See("maintenance");
        foreach (var update in (string[])["recommended", "required"])
        {
            rig.Server.Catalogue.Edit("version", version =>
            {
                version["maintenance"]!["isActive"] = false;
                version[update]!["version"] = "99.0";
            });
            foreach (var (page, stop) in ((string, string)[])[("", $"update-{update}-ask"), ("https://cards.example", $"update-{update}")])
            {
                rig.Server.Settings.links.downloadPage = page;
                rig.Relaunch(rig.Server.Restart, wait: false);
                you.Spot("description").See(stop);
            }
        }
    }

    static void CloseForMaintenance(JsonNode version)
    {
        var maintenance = version["maintenance"]!;
        maintenance["isActive"] = true;
        maintenance["hasTimer"] = true;
        maintenance["endDate"] = $"{LocalServer.DefaultStart.AddMinutes(95):O}";
    }
}
