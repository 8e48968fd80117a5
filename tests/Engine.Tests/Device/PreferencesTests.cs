namespace Harbinet.Tests;

public sealed class PreferencesTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("preferences").FullName;

    string FilePath => Path.Combine(folder, "preferences.jsonl");

    string Room => Path.Combine(folder, "servers", "room");

    public PreferencesTests()
    {
        Log.Echo = false;
        Preferences.Open(folder);
    }

    public void Dispose()
    {
        Preferences.UseMemory();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void EverythingIsThereAfterTheNextStart()
    {
        Preferences.SetInt("int", int.MinValue);
        Preferences.SetFloat("float", 0.1f);
        Preferences.SetFloat("endless", float.NegativeInfinity);
        Preferences.SetString("text \"é\"\n", "a\n\t\"\\ü🂡\u202F");
        Preferences.SetInt("gone", 1);
        Preferences.Delete("gone");
        Preferences.Open(folder);
        Assert.Equal((int.MinValue, 0.1f, float.NegativeInfinity),
            (Preferences.GetInt("int"), Preferences.GetFloat("float"), Preferences.GetFloat("endless")));
        Assert.Equal("a\n\t\"\\ü🂡\u202F", Preferences.GetString("text \"é\"\n"));
        Assert.False(Preferences.HasKey("gone"));
        Preferences.DeleteAll();
        Preferences.Open(folder);
        Assert.False(Preferences.HasKey("int"));
    }

    [Fact]
    public void AKeyHoldsOneValueOfOneKind()
    {
        Preferences.SetInt("key", 5);
        Preferences.SetString("key", "five");
        Assert.Equal((7, "five"), (Preferences.GetInt("key", 7), Preferences.GetString("key")));
    }

    [Fact]
    public void ATornLastLineCostsOnlyItself()
    {
        Preferences.SetInt("whole", 1);
        Preferences.UseMemory();
        File.AppendAllText(FilePath, "[\"torn\",\"in");
        Preferences.Open(folder);
        Assert.Equal((1, false), (Preferences.GetInt("whole"), Preferences.HasKey("torn")));
        Preferences.SetInt("later", 2);
        Preferences.Open(folder);
        Assert.Equal(2, Preferences.GetInt("later"));
    }

    [Fact]
    public void ADamagedFileIsKeptAsideAndTheRestIsRead()
    {
        Preferences.SetInt("first", 1);
        Preferences.UseMemory();
        File.AppendAllText(FilePath, "nonsense\n[\"second\",\"int\",2]\n");
        Preferences.Open(folder);
        Assert.Equal((1, 2), (Preferences.GetInt("first"), Preferences.GetInt("second")));
        Assert.Contains("nonsense", File.ReadAllText(FilePath + ".damaged"));
    }

    [Fact]
    public void AFileThatIsSomebodyElsesIsKeptAside()
    {
        // Root may read everything.
        if (OperatingSystem.IsWindows() || Environment.IsPrivilegedProcess)
            return;
        Preferences.SetInt("key", 1);
        Preferences.UseMemory();
        File.SetUnixFileMode(FilePath, UnixFileMode.None);
        Preferences.Open(folder);
        Preferences.SetInt("later", 2);
        Preferences.UseMemory();
        // The copy of a damaged file can't be written over that one.
        File.AppendAllText(FilePath, "nonsense\n\n");
        Preferences.Open(folder);
        Assert.Equal((0, 2), (Preferences.GetInt("key"), Preferences.GetInt("later")));
        Assert.Contains("nonsense", File.ReadAllText(FilePath + ".damaged"));
    }

    [Fact]
    public void WhatCouldNotBeWrittenAtFirstIsWrittenAtTheEnd()
    {
        var obstacle = Directory.CreateDirectory(FilePath + ".new");
        Preferences.Open(folder);
        Preferences.SetInt("key", 1);
        obstacle.Delete();
        Preferences.Save();
        Preferences.Open(folder);
        Assert.Equal(1, Preferences.GetInt("key"));
    }

    [Fact]
    public void AValueThatChangesAllTheTimeDoesNotFillTheDisk()
    {
        var text = new string('x', 10_000);
        for (var i = 0; i < 1000; i++)
        {
            Preferences.SetString("cache", text + i);
            Preferences.SetInt($"written meanwhile {i}", i + 1);
        }

        Assert.InRange(new FileInfo(FilePath).Length, 10_000, 1_200_000);
        Preferences.Open(folder);
        Assert.Equal(text + 999, Preferences.GetString("cache"));
        Assert.All(Enumerable.Range(0, 1000), i => Assert.Equal(i + 1, Preferences.GetInt($"written meanwhile {i}")));
    }

    [Fact]
    public void WhatGrowsWithoutEndBeginsAnew()
    {
        Preferences.SetString("list", "short");
        Preferences.SetString("list", new('x', 10_000_000));
        Preferences.SetInt(new('x', 10_000_000), 1);
        Assert.Empty(Preferences.Keys);
        Preferences.SetString("list", "short");
        Assert.Equal("short", Preferences.GetString("list"));
    }

    [Fact]
    public void AnEndlessKeyOfAnEarlierGameEndsNoVisit()
    {
        Preferences.UseMemory();
        string key = new('x', 1_000_000);
        File.WriteAllText(FilePath, $"""["{key}","int",1]""");
        Preferences.Open(folder);
        Preferences.Visit(Room);
        Preferences.SetInt(key, 2);
        Assert.False(Preferences.HasKey(key));
    }

    [Fact]
    public void WhatAVisitChangesHoldsForVisitsThereAlone()
    {
        var volume = Preferences.Everywhere("volume");
        Preferences.SetInt("seen", 1);
        Preferences.SetInt("hint", 1);
        Preferences.SetInt("day", 1);
        Preferences.Visit(Room);
        Preferences.SetInt("seen", Preferences.GetInt("seen") + 1);
        Preferences.Delete("hint");
        Preferences.SetInt("day", 1);
        Preferences.SetInt(volume, 3);
        Preferences.Open(folder);
        Assert.Equal((1, 1, 3), (Preferences.GetInt("seen"), Preferences.GetInt("hint"), Preferences.GetInt(volume)));
        Preferences.SetInt("day", 2);
        Preferences.Visit(Room);
        Assert.Equal((2, false, 3), (Preferences.GetInt("seen"), Preferences.HasKey("hint"), Preferences.GetInt(volume)));
        Assert.Equal(1, Preferences.GetInt("day"));
    }

    [Fact]
    public void WhatIsSharedFromALaterVersionOnIsReadAtHome()
    {
        Preferences.SetInt("cards", 1);
        Preferences.Visit(Room);
        Preferences.SetInt("cards", 2);
        Assert.Equal(1, Preferences.GetInt(Preferences.Everywhere("cards")));
    }

    [Fact]
    public void UnderEverNewNamesAVisitBeginsAnewAndNothingElse()
    {
        Preferences.SetString("login", "Ann's");
        Preferences.Visit(Room);
        for (var i = 0; i < 500; i++)
            Preferences.SetString($"seen {i}", new('x', 100_000));
        Preferences.SetString(Preferences.Everywhere("code"), "ABCD");
        Assert.InRange(new FileInfo(Path.Combine(Room, "preferences.jsonl")).Length, 1, 40_000_000);
        Preferences.Open(folder);
        Assert.Equal(["login", "code"], Preferences.Keys);
    }
}
