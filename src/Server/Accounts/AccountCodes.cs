using System.Security.Cryptography;

namespace Harbinet.Server.Accounts;

/// <summary>
/// The way back for a player who has lost password or machine: whoever runs the server gives out a code. It signs in until the player has
/// made a new login. Its first use ends every other way in, so whoever has the lost machine loses the account then, and can't undo the code
/// before.
/// </summary>
public sealed class AccountCodes : Feature
{
    const int Length = 20;

    /// <summary>How much of a code's end its owner's game shows.</summary>
    const int EndingLength = 4;

    /// <summary>
    /// What the column "is_used" says. A 2 stands for a code of which that isn't known any more: see the tables' last step.
    /// </summary>
    const long Fresh = 0, Used = 1;

    /// <returns>Whom the code signs in; nobody for a wrong one.</returns>
    public Caller? Use(string code)
    {
        var hash = HashOf(code);
        var (owner, use) =
            Server.Database.Query<(string, long)>($"select account, is_used from account_codes where hash = {hash}").FirstOrDefault();
        if (owner is null)
            return null;
        var player = Server.Player(owner);
        if (use != Used)
            Server.Database.Execute($"update account_codes set is_used = {Used} where hash = {hash}");
        if (use == Fresh)
        {
            Server.Feature<SignIn>().ForgetDevices(player);
            Server.Feature<Migration>().Close(player);
            EndLogins(player);
        }

        return player;
    }

    /// <summary>Empty where no code has led the player back.</summary>
    public string EndingFor(Caller player) =>
        Server.Database.First<string>($"select ending from account_codes where account = {player.Id} and is_used = {Used}") ?? "";

    /// <summary>
    /// A new login takes the place of a used code. One that was made before the code's first use may be that of whoever has the lost
    /// machine.
    /// </summary>
    public void GiveWay(Caller player) =>
        Server.Database.Execute($"delete from account_codes where account = {player.Id} and is_used = {Used}");

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("accountCodes",
            "create table account_codes(account text primary key references accounts on delete cascade, hash blob not null unique, ending text not null) without rowid",
            "alter table account_codes add column is_used integer not null default 0",
            // A code from before that has led its player to another machine signs in there again at each start, and throws nobody out.
            """
            update account_codes set is_used = 1 where account in
                (select account from records where kind = 'AccountDevices' and json_array_length(json, '$.ids') > 1)
            """,
            // The step before took some codes for used that were still on their way. So whether these are used counts as unknown until
            // somebody signs in with them: that throws nobody out, but until then no login from a lost machine can take their place.
            "update account_codes set is_used = 2 where is_used = 1");
        setup.Command("account-code", "PLAYER | --login NAME", "a code that leads a player back to the account, in place of its login", line =>
        {
            var player = line.Option("login") is { } login
                ? Server.Feature<Logins>().FindOwner(login) ?? throw new CallFailed($"No player has the login \"{login}\".")
                : line.Player();
            return $"""
                {GiveTo(player)}
                This code signs {player.Name} in: "I have a code" ("J’ai un code") on the sheet for name and password.
                It takes the place of the account's login. Once it is used, no other machine is signed in to the account any more.
                """;
        });
    }

    // Spaces and dashes help to read it aloud.
    static byte[] HashOf(string code) => Sessions.Hash(string.Concat(code.Where(char.IsAsciiLetterOrDigit)).ToUpperInvariant());

    /// <returns>The code, which is kept nowhere.</returns>
    public string GiveTo(Caller player)
    {
        var code = RandomNumberGenerator.GetString("ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789", Length);
        EndLogins(player);
        Server.Database.Execute(
            $"insert or replace into account_codes values({player.Id}, {HashOf(code)}, {code[^EndingLength..]}, {Fresh})");
        return code;
    }

    void EndLogins(Caller player)
    {
        Server.Feature<Logins>().Remove(player);
        Server.Feature<Sessions>().EndAll(player);
    }
}
