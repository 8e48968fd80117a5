using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>The home, and what its small buttons lead to.</summary>
sealed class AtHome : Leg
{
    public override RigOptions Start => new() { Coins = 12_450, Player = static player => player.Wallet.Add("tokens", 86, "test") };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.See("home", after: 3);
        you.Back().Reach("ExitGamePopup").See("quit").Tap("stay");

        you.Tap("news").Reach("NewsPopup").See("news");
        you.Tap("news-coinche").See("news-unfolded").Tap("act");
        you.Reach("CoincheRulesPopup").See("coinche-rules", after: 8).Back().Back();

        you.Tap("settings").Reach("SettingsPanel").See("settings");
        you.Tap("reminders_tab".GetLocalization()).See("settings-reminders").Tap("account_tab".GetLocalization()).See("settings-account");
        you.Tap("settings_table".GetLocalization()).See("settings-table").Tap("rules").See("how-to-play");
        foreach (var page in (string[])["bids", "points", "cards"])
            you.Tap($"rules_page_{page}".GetLocalization()).See($"how-to-play-{page}");
    }
}

/// <summary>The player's own pages, and those of somebody else.</summary>
sealed class Profile : Leg
{
    public override RigOptions Start => new()
    {
        Player = static player =>
        {
            player.Wallet.Add("tokens", 40, "test");
            player.Wallet.Items.Add("medals", 1, """{"year":2026,"season":"Summer","material":"Gold","amount":7}""");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("profile").Reach("MyProfile2Panel").See("statistics");
        you.Tap("trophies").See("trophies");
        you.Tap("medals").See("medals").Tap("info").Reach("MedalsInfoPopup").See("about-medals").Back();
        you.Tap("emoji").See("emoji").Tap("arrange").Reach("EmojiPanel").See("collection");
        you.Tap("fox_209").See("use-emoji").Tap("use").See("place-emoji").Tap("slot-2", "fox_211").See("buy-emoji").Back();
        you.Tap("achievements").Reach("AchievementsPanel").See("achievements").Back();
        you.Tap("edit").Reach("AvatarChooserPopup").See("avatars").Tap("woollen-hat", "edit name").See("locked-avatar");
    }
}
