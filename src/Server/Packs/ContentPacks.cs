using System.IO.Compression;

namespace Harbinet.Server.Packs;

/// <summary>Serves the folders of assets/packs as zips, each group with a manifest of their hashes.</summary>
sealed class ContentPacks : Feature
{
    internal sealed record Pack(byte[] Zip, string Hash);

    /// <summary>Group, then name. They don't change while the program runs.</summary>
    static readonly Lazy<Dictionary<string, Dictionary<string, Pack>>> Groups = new(ReadGroups);

    protected internal override void SetUp(Setup setup)
    {
        // Photographs take seconds, for which everybody would wait with the first visitor.
        Task.Run(static () => Groups.Value);
        foreach (var address in (string[])[PackManifest.LiveAddress, PackManifest.DevelopmentAddress])
            setup.Web("GET", string.Format(address, "{platform}", "{group}", "{format}", "{version}") + "{name}", Serve);
    }

    static WebReply Serve(WebVisit visit)
    {
        if (!Groups.Value.TryGetValue(visit.Values["group"], out var packs))
            return WebReply.Failure(404, "There is no such group of packs.");
        if (visit.Values["name"] == PackManifest.FileName)
            return WebReply.Json(new PackManifest { packs = packs.ToDictionary(static pack => pack.Key, static pack => pack.Value.Hash) });
        return packs.TryGetValue(visit.Values["name"], out var asked)
            ? WebReply.Bytes(asked.Zip, "application/zip") with { IsKept = true }
            : WebReply.Failure(404, "There is no such pack.");
    }

    static Dictionary<string, Dictionary<string, Pack>> ReadGroups()
    {
        var all = new DirectoryInfo(Path.Combine(AppContext.BaseDirectory, "assets", "packs"));
        return !all.Exists ? [] : all.GetDirectories()
            .ToDictionary(static group => group.Name, static group => group.GetDirectories().ToDictionary(static pack => pack.Name, Zip));
    }

    /// <summary>The same files give the same bytes, whenever they were written: no game downloads an unchanged pack again.</summary>
    internal static Pack Zip(DirectoryInfo folder)
    {
        var zip = new MemoryStream();
        using (var archive = new ZipArchive(zip, ZipArchiveMode.Create))
            // Beside them may lie a drawing's photograph, or what Windows remembers of the folder.
            foreach (var file in Foundation.DataFiles.In(folder.FullName, "*", SearchOption.AllDirectories)
                .Where(PackManifest.MayHold).Order(StringComparer.Ordinal))
            {
                var entry = archive.CreateEntry(Path.GetRelativePath(folder.FullName, file).Replace('\\', '/'));
                entry.LastWriteTime = new DateTime(2000, 1, 1);
                using var content = entry.Open();
                content.Write(File.ReadAllBytes(file));
            }

        var bytes = zip.ToArray();
        return new(bytes, PackManifest.HashOf(bytes));
    }
}
