using System.Diagnostics;
using Harbinet.Server;

namespace Harbinet.Tools;

/// <summary>
/// What real machines do to people at a table: a login ends, a backup takes the database's place, the server's disk fills up, and somebody
/// goes on at another computer. Each time the match must go on or lead home, and everybody must have what the server's books have.
/// </summary>
sealed class SetbacksProof(string? pictures) : PeopleProof(pictures, people: 3)
{
    const int AnnsNewComputer = 2;
    const string Table = "ZIVAZO_1";

    static readonly TimeSpan LongestMatch = TimeSpan.FromMinutes(12);

    /// <summary>A small disk that is the server's alone. Mounting it needs the rights for that.</summary>
    string Filler => Path.Combine(server.Folder, "filler");

    protected override void Play()
    {
        ForgivesErrors = true;
        Run("mount", "-t", "tmpfs", "-o", "size=64m", "zivazo", server.Folder);
        try
        {
            Arrive(people: 2);
            foreach (var window in (int[])[Ann, Ben])
                Tell(window, "settings");
            EndALogin();
            RestoreABackup();
            FillTheDisk();
            ChangeTheDevice();
        }
        finally
        {
            server.Kill();
            Run("umount", server.Folder);
        }
    }

    void EndALogin()
    {
        SitDownTogether();
        Run("dotnet", typeof(SetbacksProof).Assembly.Location, "--data", server.Folder, "account-code", IdOf(Ann));
        Say("Ann has been given a code, which ends her login.", "login-ended");
        foreach (var window in (int[])[Ann, Ben])
            Tell(window, "look", "panel=True", within: LongestMatch);
        Say("Both have played on to the end.", "login-renewed");
        foreach (var window in (int[])[Ann, Ben])
            GoHome(window);
    }

    void RestoreABackup()
    {
        var copy = Directory.CreateTempSubdirectory("zivazo-backup-").FullName;
        server.Kill();
        Run("cp", "-a", server.Folder + "/.", copy);
        server.Start();
        // Their logins are newer than the backup.
        foreach (var window in (int[])[Ann, Ben])
        {
            CutOff(window);
            Reopen(window);
        }

        SitDownTogether();
        server.Kill();
        Run("find", server.Folder, "-mindepth", "1", "-delete");
        Run("cp", "-a", copy + "/.", server.Folder);
        Directory.Delete(copy, recursive: true);
        var starts = heard.Count(static line => line.Word == "ready");
        server.Start();
        Say("The backup is back in its place.", "backup-restored");
        WaitFor("ready", starts + 2);
        foreach (var window in (int[])[Ann, Ben])
            GoHome(window);
        Say("Both are at home again.", "backup-home");
    }

    void FillTheDisk()
    {
        SitDown(Ann);
        // What the database's log has taken before is room too.
        using (var database = DatabaseFile.Open(server.DatabasePath))
            database.First<long>($"pragma wal_checkpoint(truncate)");
        using var room = new CancellationTokenSource();
        var filling = Task.Run(() => Fill(room.Token));
        try
        {
            Say("The server's disk is full.", "disk-full");
            Tell(Ann, "look", "late=True", within: LongestMatch);
            Say("The result says that its prize will follow.", "prize-late");
            CutOff(Ann);
        }
        finally
        {
            room.Cancel();
            filling.Wait();
        }

        File.Delete(Filler);
        Reopen(Ann);
        Tell(Ann, "look", "MissedMatchPopup");
        Say("There is room again, and the next start hands the result in.", "prize-paid");
        Tell(Ann, "press ok");
        GoHome(Ann);
    }

    void ChangeTheDevice()
    {
        GoHome(Ben);
        SitDownTogether();
        CopyProfile(Ann, AnnsNewComputer, "device-secret");
        Reopen(AnnsNewComputer);
        Tell(AnnsNewComputer, "settings");
        Tell(AnnsNewComputer, "look", "RecoverMatchPopup");
        Say("Ann's new computer offers her the seat, and the old one says why it closes.", "other-device");
        Tell(AnnsNewComputer, "press accept", "MatchScene");
        Order(AnnsNewComputer, "play on");
        foreach (var window in (int[])[AnnsNewComputer, Ben])
            Tell(window, "look", "panel=True", within: LongestMatch);
        Say("The match has been played to its end there.", "other-device-end");
        CutOff(Ann);
        foreach (var window in (int[])[AnnsNewComputer, Ben])
            GoHome(window);
    }

    void SitDownTogether()
    {
        SitDown(Ann, Ben);
        using var database = DatabaseFile.Open(server.DatabasePath);
        Expect(database.First<long>($"select count(*) from matches where closed is null") > 0, "They have not met at a table.");
    }

    /// <summary>Returns when all have paid, and some cards are played.</summary>
    void SitDown(params int[] people)
    {
        var before = people.Sum(Entries);
        foreach (var window in people)
            Order(window, $"match {Table}");
        WaitUntil("a match to begin", () => people.Sum(Entries) == before + people.Length, TimeSpan.FromMinutes(2));
        Thread.Sleep(TimeSpan.FromSeconds(8));
    }

    long Entries(int window)
    {
        using var database = DatabaseFile.Open(server.DatabasePath);
        return database.First<long>(
            $"select count(*) from ledger where account = {IdOf(window)} and currency = 'coins' and change < 0 and reason like 'match:%'");
    }

    /// <summary>There each currency, item, datum and setting must be what the server's books have, or the player has chosen.</summary>
    void GoHome(int window)
    {
        Tell(window, "leave");
        Tell(window, "home", "HomePanel");
        Tell(window, "compare", "differences=none ");
        Say($"Window {window} shows what is in the books.");
    }

    void Reopen(int window)
    {
        var starts = heard.Count(static line => line.Word == "ready");
        Open(window);
        WaitFor("ready", starts + 1);
    }

    /// <summary>Takes also what the server gives back meanwhile, as when it shortens its log of changes.</summary>
    void Fill(CancellationToken until)
    {
        using var file = new FileStream(Filler, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
        var block = new byte[4096];
        while (!until.IsCancellationRequested)
        {
            try
            {
                file.Write(block);
            }
            catch (IOException)
            {
                Thread.Sleep(10);
            }
        }
    }

    static void Run(string program, params string[] arguments)
    {
        using var process =
            Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        process.StandardOutput.ReadToEnd();
        var complaint = process.StandardError.ReadToEnd();
        process.WaitForExit();
        Expect(process.ExitCode == 0, $"{program} {string.Join(' ', arguments)}: {complaint}");
    }
}
