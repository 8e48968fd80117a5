using Harbinet.Server;
using Harbinet.Server.Host;

namespace Harbinet.Robots;

/// <summary>
/// One more call for the real server, so that loads and kills have the plainest change of a balance to count.
/// Everybody begins with a stake.
/// </summary>
public sealed class Teller : Feature
{
    public const string Call = "Teller_Pay";

    // As a program, this project is the server with a teller.
    static Task<int> Main(string[] args) => ServerProgram.Run(args, () => [new Teller()]);

    protected override void SetUp(Setup setup) =>
        setup.On<AccountCreated>(created => created.Player.Wallet.Add("coins", 1000, because: "teller"));

    [Call(Call)]
    static void Pay(Caller player) => player.Wallet.Add("tokens", 1, because: "teller");
}
