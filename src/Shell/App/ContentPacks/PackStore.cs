using System.IO.Compression;
using System.Xml;
using Harbinet.Protocol;

namespace Harbinet.App;

/// <summary>The downloaded packs on this device: a folder for each, named after its hash. Only a whole, checked pack gets there.</summary>
public sealed class PackStore(string folder)
{
    const int MostEntries = 2000;
    const long MostBytes = 64 << 20;

    static readonly string[] DataKinds = [".json", ".svg", ".ogg"];

    /// <summary>Null when this version isn't there.</summary>
    public ContentPack? Open(string name, string hash) => Directory.Exists(FolderOf(name, hash)) ? new(FolderOf(name, hash)) : null;

    public void Remove(string name, string hash)
    {
        if (Directory.Exists(FolderOf(name, hash)))
            Directory.Delete(FolderOf(name, hash), recursive: true);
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
    public ContentPack Add(string name, string hash, byte[] zip)
    {
        var target = FolderOf(name, hash);
        if (PackManifest.HashOf(zip) != hash)
            throw new AssetBundleException($"The download of '{name}' does not match its hash {hash}.");
        var partial = Directory.CreateDirectory(target + ".partial");
        try
        {
            Extract(zip, partial.FullName);
            Directory.Move(partial.FullName, target);
            return new(target);
        }
        catch (Exception error) when (
            error is InvalidDataException or IOException or AssetBundleException or XmlException or FormatException)
        {
            partial.Delete(recursive: true);
            throw new AssetBundleException($"The pack '{name}' is refused: {error.Message}", error);
        }
    }

    static void Extract(byte[] zip, string into)
    {
        using var archive = new ZipArchive(new MemoryStream(zip));
        // The reader stops at the length that an entry claims, or that it takes in the zip: both bound what is written.
        if (archive.Entries.Count > MostEntries || archive.Entries.Sum(
            static entry => Math.Clamp(Math.Max(entry.Length, entry.CompressedLength), 0, MostBytes + 1)) > MostBytes)
            throw new AssetBundleException($"It holds more than {MostEntries} files or {MostBytes >> 20} MB.");
        foreach (var entry in archive.Entries)
        {
            if (ContentPack.Inside(into, entry.FullName) is not { } path || !DataKinds.Contains(Path.GetExtension(path)))
                throw new AssetBundleException($"'{entry.FullName}' is no data file within the pack.");
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using (var source = entry.Open())
            using (var file = File.Create(path))
                source.CopyTo(file);
            if (Path.GetExtension(path) == ".svg")
                PackPicture.Check(path);
        }
    }

    /// <summary>Names and hashes come from the server.</summary>
    string FolderOf(string name, string hash) =>
        hash.Length == 32 && hash.All(char.IsAsciiHexDigit) && ContentPack.Inside(folder, name) is { } pack
            ? Path.Combine(pack, hash)
            : throw new AssetBundleException($"'{name}' with the hash '{hash}' names no pack.");
}
