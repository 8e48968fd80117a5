using Harbinet.Players;
using Harbinet.Server.Restaurant;
using Harbinet.Server.Videos;
using Harbinet.Support;

namespace Harbinet.Server.Support;

/// <summary>
/// Lets developers change their own account, to try a feature without playing for it. Features add operations to "AdminOps"
/// (<see cref="AdminSetup.AdminOperation"/>), or answer calls of their own marked <see cref="CallAttribute.DevelopersOnly"/>.
/// </summary>
sealed class AdminTools : Feature
{
    public const string Reason = "admin";

    public Dictionary<string, Action<Caller, AdminOpsEventDataInput>> Operations { get; } = [];

    protected internal override void SetUp(Setup setup)
    {
        setup.AdminBalance("SetCoins", PlayerKeys.Coins, AdminOpsEventDataInput.MostCoins);
        setup.AdminBalance("SetTokens", PlayerKeys.Tokens);
        setup.AdminBalance("MonthlyPassPoints", "passPoints");
        setup.AdminBalance("Coupons", PlayerKeys.SeasonCoupons);
        setup.AdminOperation("Ingredient", (player, request) =>
        {
            var ingredient = Server.Feature<Pantry>().Ingredients.FirstOrDefault(id => id.Split('.')[^1] == request.Type)
                ?? throw new Refusal("unknownIngredient", $"There is no ingredient \"{request.Type}\".");
            player.Adjust(ingredient, request.Within());
        });

        setup.Module(DeveloperData.Module, player => player.IsDeveloper
            ? new DeveloperData
            {
                adminPassword = Server.Settings.adminPassword,
                tools = [.. Operations.Keys, .. Server.Calls.ForDevelopers],
                placements = [.. Server.Feature<VideoViews>().Placements],
            }
            : null);
        setup.Command(
            "admin", "PLAYER on|off", "makes the player a developer, or takes that back; prints the panel's password", SetDeveloper);
    }

    [Call("AdminOps", DevelopersOnly = true)]
    AdminOpsEventDataOutput Run(Caller developer, AdminOpsEventDataInput request)
    {
        if (!Operations.TryGetValue(request.Operation, out var operation))
            throw new Refusal("unknownOperation", $"There is no operation \"{request.Operation}\".");
        operation(developer, request);
        developer.NoteAdmin($"{request.Operation} {request.Type} {request.Value}");
        return new();
    }

    string SetDeveloper(CommandLine line)
    {
        var (player, isOn) = (line.Player(), line.Choice(("on", true), ("off", false)));
        line.End();
        var password = Server.Settings.adminPassword;
        // An open game follows at once; the panel's data come with its next start.
        player.Push(
            PushCode.UserDataChanges, new UserdataGetDataResponse { userdata = [new(PlayerKeys.IsDeveloper, isOn ? "true" : "false")] });
        Server.ChangeSettings(settings =>
        {
            settings.developers.RemoveAll(id => id == player.Id);
            if (isOn)
                settings.developers.Add(player.Id);
            settings.adminPassword = password;
        });
        return isOn
            ? $"{player.Name.ForTerminal()} is a developer from the game's next start on. The panel is in the settings under \"Help\"; its password is {password}"
            : $"{player.Name} is no developer any more.";
    }
}

public static class AdminSetup
{
    /// <summary>Adds an operation to "AdminOps". It touches nobody but the given player, and moves balances through the wallet.</summary>
    public static void AdminOperation(this Setup setup, string name, Action<Caller, AdminOpsEventDataInput> run) =>
        setup.Feature<AdminTools>().Operations.Add(name, run);

    /// <summary>An operation that adds to a currency.</summary>
    public static void AdminBalance(this Setup setup, string name, string currency, long most = AdminOpsEventDataInput.Most) =>
        setup.AdminOperation(name, (player, request) => player.Adjust(currency, request.Within(most)));

    /// <summary>Adds or takes, but never more than there is.</summary>
    public static void Adjust(this Caller player, string currency, long change)
    {
        if (change > 0)
            player.Wallet.Add(currency, change, AdminTools.Reason);
        else
            player.Wallet.Take(currency, Math.Min(-change, player.Wallet.Balance(currency)), AdminTools.Reason);
    }

    /// <summary>The signed amount, unless it is out of bounds.</summary>
    public static long Within(this AdminOpsEventDataInput request, long most = AdminOpsEventDataInput.Most) =>
        request.Value >= -most && request.Value <= most
            ? request.Value
            : throw new Refusal("amountTooLarge", $"At most {most} at a time.");

    /// <summary>What a developer does to an account is written down.</summary>
    public static void NoteAdmin(this Caller developer, string what) =>
        developer.Server.Log.Info($"The developer {developer.Id} used {what.ForTerminal()}");
}
