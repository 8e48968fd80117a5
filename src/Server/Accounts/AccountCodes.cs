using System.Security.Cryptography;
namespace Harbinet.Server.Accounts;

/// <summary>
/// The way back for a player who has lost password or profile: whoever runs the server gives out a code. It signs in until the player has
/// made a new login.
/// </summary>
public sealed class AccountCodes : Feature
{
    const int Length = 20;

    /// <summary>Of a code, as its owner's game shows it.</summary>
    const int EndingLength = 4;

    public string? OwnerOf(string code) => Server.Database.First<string>($"select account from account_codes where hash = {HashOf(code)}");

    /// <summary>Empty where there is no code.</summary>
    public string EndingFor(Caller player) => Server.Database.First<string>($"select ending from account_codes where account = {player.Id}") ?? "";

    public void Forget(Caller player) => Server.Database.Execute($"delete from account_codes where account = {player.Id}");

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("accountCodes",
            "create table account_codes(account text primary key references accounts on delete cascade, hash blob not null unique, ending text not null) without rowid");
        setup.Command("account-code", "PLAYER | --login NAME", "a code that leads a player back to the account, in place of its login", line =>
        {
            var player = line.Option("login") is { } login
                ? Server.Feature<Logins>().FindOwner(login) ?? throw new CallFailed($"No player has the login \"{login}\".")
                : line.Player();
            return $"""
                {GiveTo(player)}
                This code signs {player.Name} in: "I have a code" on the sheet for name and password. It takes the place of the account's login.
                """;
        });
    }

    // Spaces and dashes help to read it aloud.
    static byte[] HashOf(string code) => Sessions.Hash(string.Concat(code.Where(char.IsAsciiLetterOrDigit)).ToUpperInvariant());

    /// <returns>The code, which is kept nowhere.</returns>
    public string GiveTo(Caller player)
    {
        var code = RandomNumberGenerator.GetString("ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789", Length);
        Server.Feature<Logins>().Remove(player);
        Server.Feature<Sessions>().EndAll(player);
        Server.Database.Execute($"insert or replace into account_codes values({player.Id}, {HashOf(code)}, {code[^EndingLength..]})");
        return code;
    }
}
