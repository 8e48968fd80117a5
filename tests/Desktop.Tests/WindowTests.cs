using System.Diagnostics;
using Harbinet.Engine;
using Harbinet.Protocol;

namespace Harbinet.Tests;

public sealed class WindowTests : IDisposable
{
    readonly string home = Directory.CreateTempSubdirectory("home").FullName;

    public void Dispose()
    {
        Preferences.UseMemory();
        Directory.Delete(home, recursive: true);
    }

    Process Start(string? display, params string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(WindowTests).Assembly.Location, .. arguments])
        {
            RedirectStandardError = true, RedirectStandardOutput = true,
        };
        // Without a runtime folder, a display's own library complains before the game does.
        start.Environment["HOME"] = start.Environment["XDG_DATA_HOME"] = start.Environment["XDG_RUNTIME_DIR"] = home;
        // A message bus that is started for the test alone would write into its folder while that is deleted.
        start.Environment["DBUS_SESSION_BUS_ADDRESS"] = "disabled:";
        start.Environment.Remove("WAYLAND_DISPLAY");
        start.Environment.Remove("DISPLAY");
        if (display is not null)
            start.Environment["DISPLAY"] = display;
        return Process.Start(start)!;
    }

    static bool Within(double seconds, Func<bool> condition)
    {
        var watch = Stopwatch.StartNew();
        while (!condition())
        {
            if (watch.Elapsed.TotalSeconds > seconds)
                return false;
            Thread.Sleep(20);
        }

        return true;
    }

    /// <summary>Through the shell, which knows "kill" even where there is no program of that name.</summary>
    static void AskToEnd(Process process) => Process.Start("sh", ["-c", $"kill -TERM {process.Id}"]).WaitForExit();

    [WindowFact]
    public void ShowsTheGameUprightInTheMiddleAndClosesCleanly()
    {
        using var display = new VirtualDisplay();
        using var game = Start(display.Name, "window");
        var (left, right) = (600 - 135, 600 + 135);
        Assert.True(Within(60, () => (display[left, 500], display[right, 500]) == (0xFF0000, 0x00FF00)),
            $"The window shows {display[left, 500]:X6} and {display[right, 500]:X6}.");
        // A busy machine shows the middle of a picture before its foot.
        Within(10, () => display[868, 970] == 0x00FF00);
        Assert.Equal((0xFF0000, 0x00FF00, 0x000000), (display[332, 30], display[868, 970], display[320, 500]));
        AskToEnd(game);
        Assert.True(game.WaitForExit(60_000));
        Assert.Equal(0, game.ExitCode);
        Preferences.Open(Path.Combine(home, "Zivazo", "Player 1"));
        Assert.Equal((540, 960), (Preferences.GetInt("Window.Width"), Preferences.GetInt("Window.Height")));
    }

    /// <summary>And in its former shape, unless the display is too low for an upright one.</summary>
    [WindowFact]
    public void AWindowFromALargerDisplayOpensWholeOnASmallerOne()
    {
        ExpectWhole("1024x600", 540, 960, left: 20, right: 1000, bottom: 570);
        ExpectWhole("1366x768", 1600, 900, left: 45, right: 1320, bottom: 740);
        // At the very first start, the window lies on its side where the display does.
        ExpectWhole("1366x768", 0, 0, left: 45, right: 1320, bottom: 740, formerX: 0, formerY: 0);
        // It stood in the corner by Wayland's account, and has its title bar in sight now.
        ExpectWhole("1200x1000", 540, 960, left: 340, right: 860, bottom: 970, formerX: 0, formerY: 0);
        // Not every desktop gives its windows a title bar: this one stood at the upper edge, and stays there.
        ExpectWhole("1200x1000", 540, 900, left: 670, right: 1190, bottom: 890, formerX: 660, formerY: 0);

        void ExpectWhole(
            string size, int formerWidth, int formerHeight, int left, int right, int bottom, int formerX = 300, int formerY = 40)
        {
            Preferences.Open(Directory.CreateDirectory(Path.Combine(home, "Zivazo", "Player 1")).FullName);
            foreach (var (side, length) in new[] { ("Width", formerWidth), ("Height", formerHeight), ("X", formerX), ("Y", formerY) })
                Preferences.SetInt("Window." + side, length);
            Preferences.Save();
            using var display = new VirtualDisplay(size);
            using var game = Start(display.Name, "window");
            var isWhole = Within(60, () => (display[left, 30], display[right, bottom]) == (0xFF0000, 0x00FF00));
            var found = $"The display shows {display[left, 30]:X6} and {display[right, bottom]:X6}.";
            game.Kill();
            game.WaitForExit();
            Assert.True(isWhole, found);
        }
    }

    /// <summary>A player who quickly fills the screen and goes back makes it shrink so.</summary>
    [WindowFact]
    public void AWindowThatShrinksInTheMiddleOfAFrameStaysOpen()
    {
        using var display = new VirtualDisplay();
        using var game = Start(display.Name, "shrink");
        Assert.True(game.WaitForExit(60_000));
        Assert.Equal((0, ""), (game.ExitCode, game.StandardError.ReadToEnd()));
    }

    [WindowFact]
    public void TheCoverOfTheLastStartIsShownAgainUnlessItsFileIsDamagedOrAnotherBuilds()
    {
        Expect(built: "#FFFFFF", shown: 0xFFFFFF);
        Expect(built: "#808080", shown: 0xFFFFFF);
        File.WriteAllText(Kept()!.FullName, "no picture");
        Expect(built: "#808080", shown: 0x808080);
        Kept()!.MoveTo(Path.Combine(home, "Zivazo", "Player 1", "cover-of-another-build.jpg"));
        Expect(built: "#FFFFFF", shown: 0xFFFFFF);

        FileInfo? Kept() => new DirectoryInfo(Path.Combine(home, "Zivazo", "Player 1")) is { Exists: true } profile
            ? profile.GetFiles("cover*.jpg").SingleOrDefault() : null;

        void Expect(string built, int shown)
        {
            using var display = new VirtualDisplay();
            using var game = Start(display.Name, "cover", built);
            var isShown = Within(60, () => display[500, 500] == shown && Kept() is { Length: > 100 });
            var found = $"The window shows {display[500, 500]:X6}, and {Kept()?.Length ?? 0} bytes are kept.";
            game.Kill();
            game.WaitForExit();
            Assert.True(isShown, found);
        }
    }

    [Theory]
    [InlineData("needs a display")]
    [InlineData("can't be the name of a profile", "--profile", "../other")]
    [InlineData("see --help", "--speed")]
    [InlineData("no server's address", "--server", "ftp://there")]
    public void WhatKeepsItFromStartingIsSaidInOneSentence(string expected, params string[] options)
    {
        if (!OperatingSystem.IsLinux())
            return;
        using var game = Start(null, ["window", .. options]);
        var said = game.StandardError.ReadToEnd();
        Assert.True(game.WaitForExit(60_000));
        Assert.Equal(1, game.ExitCode);
        Assert.Contains(expected, said);
        Assert.Single(said.Trim().Split('\n'));
    }

    /// <summary>In the folder for friends no other program lies beside it.</summary>
    [Fact]
    public void TheGamesProgramCanBeItsHomeServer()
    {
        using var server = HomeServer.StartProgram("zivazo", StartCommand.Server, "--home", "--data", home, "--linger", "0");
        Assert.Equal("", server.StandardError.ReadToEnd());
        Assert.True(server.WaitForExit(60_000));
        Assert.Equal(0, server.ExitCode);
        Assert.Contains("Listening on", File.ReadAllText(Path.Combine(home, "log.txt")));
    }

    [Fact]
    public void SettingsSurviveAKilledProcess()
    {
        using var writer = Start(null, "settings", home);
        var last = 0;
        while (last < 500)
            last = int.Parse(writer.StandardOutput.ReadLine()!);
        writer.Kill();
        while (writer.StandardOutput.ReadLine() is { } line && int.TryParse(line, out var number))
            last = number;
        Preferences.Open(home);
        Assert.InRange(Preferences.GetInt("count"), last, last + 1);
        Assert.StartsWith("number ", Preferences.GetString("text"));
    }
}
