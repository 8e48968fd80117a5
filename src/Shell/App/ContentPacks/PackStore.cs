using System.Diagnostics;
using System.IO.Compression;
using Harbinet.Protocol;

namespace Harbinet.App;

/// <summary>The downloaded packs on this device: a folder for each, named after its hash. Only a whole, checked pack gets there.</summary>
public sealed class PackStore
{
    const int MostEntries = 2000;

    /// <summary>In an SVG file, a photograph takes a third more than alone.</summary>
    const long MostBytes = 160 << 20;

    /// <summary>The game's own take 150 kB at most. One of 60 MB would take a gigabyte of memory.</summary>
    const long LongestList = 1 << 20;

    /// <summary>In all packs. A server can give its own ever new names.</summary>
    const long MostKept = 512 << 20;

    /// <summary>
    /// In bytes, what a file or folder counts beside its content. Empty ones take little room, but each start of the game goes through all.
    /// </summary>
    const int CostOfEntry = 64 << 10;

    static readonly TimeSpan LongestTrial = TimeSpan.FromMinutes(5);

    /// <summary>One after the other: thirty packs that a server offers at once would else take thirty times the memory.</summary>
    static readonly TaskFactory Unpackings = OneByOne(), Trials = OneByOne();

    readonly string folder;

    /// <summary>What was refused or has gone since the start still counts: it has been written.</summary>
    long? taken;

    public PackStore(string folder)
    {
        this.folder = folder;
        // Only now: pictures that are shown are read from there at any time.
        if (Measure() > MostKept)
            ExceptionHandler.Guard(() => Directory.Delete(folder, recursive: true));
    }

    /// <summary>
    /// Starts a program that draws the pictures of a folder, as <see cref="PictureTrial"/> does. Without one, all can be drawn.
    /// </summary>
    public static Func<string, Process>? StartTrial { get; set; }

    /// <summary>For a download. It has no name any more, and so is gone when it is closed, or the game ends.</summary>
    public Stream NewFile()
    {
        Directory.CreateDirectory(folder);
        var path = Path.Combine(folder, $"{Guid.NewGuid():N}");
        var file = new FileStream(path, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.Delete);
        File.Delete(path);
        return file;
    }

    /// <summary>Null when this version isn't there.</summary>
    public ContentPack? Open(string name, string hash) => Directory.Exists(FolderOf(name, hash)) ? new(FolderOf(name, hash)) : null;

    public void Remove(string name, string hash)
    {
        if (Directory.Exists(FolderOf(name, hash)))
            Directory.Delete(FolderOf(name, hash), recursive: true);
    }

    /// <summary>What the server has taken back goes, and what others have left at home: earlier games had one folder for all.</summary>
    public void ClearOthers(string group, ICollection<string> packs)
    {
        var kept = new DirectoryInfo(Path.Combine(folder, group));
        foreach (var pack in kept.Exists ? kept.GetDirectories() : [])
            if (!packs.Contains(pack.Name))
                pack.Delete(recursive: true);
    }

    public void ClearOtherVersions(string name, string hash)
    {
        var kept = FolderOf(name, hash);
        var versions = new DirectoryInfo(Path.GetDirectoryName(kept)!);
        if (!versions.Exists)
            return;
        foreach (var version in versions.GetDirectories().Where(version => version.FullName != kept))
            version.Delete(recursive: true);
    }

    /// <exception cref="AssetBundleException">The zip is not the one of the hash, or holds what no pack may.</exception>
    public async Task<ContentPack> Add(string name, string hash, Stream zip)
    {
        var target = FolderOf(name, hash);
        // Begun anew meanwhile, the game asks for the pack again, and the former trial may still be at work.
        var partial = Directory.CreateDirectory($"{target}.{Guid.NewGuid():N}");
        try
        {
            await Beside(Unpackings, () => Extract(zip, hash, partial.FullName));
            if (StartTrial is not null && partial.EnumerateFiles("*.svg", SearchOption.AllDirectories).Any())
                await Beside(Trials, () => Try(partial.FullName));
            // A virus scanner may read a hundred megabytes of it first.
            await Beside(Unpackings, () => Renaming.Patiently(() => Directory.Move(partial.FullName, target), patience: 20));
            return new(target);
        }
        catch (Exception error)
        {
            ExceptionHandler.Guard(() => partial.Delete(recursive: true));
            throw new AssetBundleException($"The pack '{name}' is refused: {error.Message}", error)
            {
                IsFinal = error is AssetBundleException,
            };
        }
    }

    /// <summary>A host's photographs take seconds, in which the game goes on.</summary>
    static async Task Beside(TaskFactory queue, Action work)
    {
        if (StartTrial is null)
        {
            work();
            return;
        }

        var task = queue.StartNew(work);
        await Frames.Until(() => task.IsCompleted);
        await task;
    }

    static TaskFactory OneByOne() => new(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);

    long Measure() => !Directory.Exists(folder) ? 0
        : new DirectoryInfo(folder).EnumerateFileSystemInfos("*", SearchOption.AllDirectories)
            .Sum(static entry => CostOfEntry + (entry is FileInfo file ? file.Length : 0));

    static void Try(string folder)
    {
        using var trial = StartTrial!(folder);
        var said = trial.StandardError.ReadToEndAsync();
        // It bounds its own work. On a machine that has no time for it, the next start tries again.
        if (!trial.WaitForExit(LongestTrial))
            trial.Kill();
        trial.WaitForExit();
        if (trial.ExitCode != 0)
            throw new AssetBundleException($"Its pictures can't be drawn. {said.GetAwaiter().GetResult().Split('\n')[0]}");
    }

    void Extract(Stream zip, string hash, string into)
    {
        zip.Position = 0;
        if (PackManifest.HashOf(zip) != hash)
            throw new InvalidDataException($"The download does not match its hash {hash}.");
        taken ??= Measure();
        // Whatever still gets in leads beyond it, and so to the next start's new beginning.
        if (taken > MostKept)
            throw new AssetBundleException("There is no room for it until the game's next start.");
        taken += 2 * CostOfEntry;
        using var archive = new ZipArchive(zip, ZipArchiveMode.Read, leaveOpen: true);
        if (archive.Entries.Count > MostEntries)
            throw new AssetBundleException($"It holds more than {MostEntries} files.");
        // Counted as it is written: what the zip says of lengths needn't be true.
        var left = MostBytes;
        var piece = new byte[1 << 16];
        foreach (var entry in archive.Entries)
        {
            // On Windows, what follows a colon is a hidden part of another file, which no trial would find.
            if (ContentPack.Inside(into, entry.FullName) is not { } path || entry.FullName.Contains(':')
                || !PackManifest.MayHold(path))
                throw new AssetBundleException($"'{entry.FullName}' is no data file within the pack.");
            taken += CostOfEntry;
            var parent = Path.GetDirectoryName(path)!;
            if (!Directory.Exists(parent))
                Take((long)CostOfEntry * entry.FullName.Count(static letter => letter is '/' or '\\'));
            Directory.CreateDirectory(parent);
            using var source = entry.Open();
            using var file = File.Create(path);
            while (source.Read(piece) is > 0 and var count)
            {
                Take(count);
                file.Write(piece, 0, count);
            }

            if (file.Length > LongestList && Path.GetExtension(path) == ".json")
                throw new AssetBundleException($"'{entry.FullName}' is longer than {LongestList >> 20} MB.");
        }

        void Take(long bytes)
        {
            (left, taken) = (left - bytes, taken + bytes);
            if (left < 0)
                throw new AssetBundleException($"It holds more than {MostBytes >> 20} MB.");
        }
    }

    /// <summary>
    /// Names and hashes come from the server. What leads to no folder of its own within a group could clear away other packs, or open one
    /// that was never tried.
    /// </summary>
    string FolderOf(string name, string hash) =>
        hash.Length == 32 && hash.All(char.IsAsciiHexDigit) && ContentPack.Inside(folder, name) is { } pack
        && Path.GetRelativePath(folder, pack).Split(Path.DirectorySeparatorChar) is [_, not ""]
            ? Path.Combine(pack, hash)
            : throw new AssetBundleException($"'{name}' with the hash '{hash}' names no pack.");
}
