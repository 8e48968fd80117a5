using Harbinet.Account;
using Harbinet.App;
using Harbinet.Desktop;
using Harbinet.Server.Host;
using Harbinet.Tools;

// `dotnet run --project tools/Windows -- [WINDOWS [TABLE [FOLDER FOR PICTURES]]]` lets real windows play a live match under
// Xvfb. It starts this program again as their server and as each of them. `brief` is the small case that the tests run. With
// `duel` two friends meet at a table; with `friends` two windows find each other, become friends and write; with `account`
// they invite each other and share a login; with `clubs` they share a club; with `tickets` one plays ten matches for a
// scratch ticket; with `payouts` the coupon factory and the monthly pass pay through kills; with `setbacks` logins end, a
// backup is restored, a disk fills up and a player changes the computer. These take only the folder.
return args switch
{
    ["--data", ..] => await ServerProgram.Run(args, () => [WindowsProof.Newcomers(), new ProofCalls()]),
    ["window", var table, .. var options] => GameProgram.Run(options, line =>
    {
        GameStart.Run(line);
        // Nobody sits in front of the question that a foreign server brings.
        UsageStatistics.Allow(false);
        if (table == PeopleProof.Mode)
            WindowFriend.Begin();
        else
            WindowPlayer.Begin(table);
    }),
    ["friends", ..] => new FriendsProof(args.ElementAtOrDefault(1)).Run(),
    ["account", ..] => new AccountProof(args.ElementAtOrDefault(1)).Run(),
    ["clubs", ..] => new ClubsProof(args.ElementAtOrDefault(1)).Run(),
    ["tickets", ..] => new TicketsProof(args.ElementAtOrDefault(1)).Run(),
    ["setbacks", ..] => new SetbacksProof(args.ElementAtOrDefault(1)).Run(),
    ["payouts", ..] => new PayoutsProof(args.ElementAtOrDefault(1)).Run(),
    ["brief"] => WindowsProof.Run(2, "ZIVAZO_3", null, isBrief: true),
    [WindowsProof.Duel, ..] => WindowsProof.Run(2, args[0], args.ElementAtOrDefault(1)),
    _ => WindowsProof.Run(
        int.Parse(args.ElementAtOrDefault(0) ?? "4"), args.ElementAtOrDefault(1) ?? "ZIVAZO_3", args.ElementAtOrDefault(2)),
};
