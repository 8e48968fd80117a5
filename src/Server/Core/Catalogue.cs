using System.Text.Json;
using System.Text.Json.Nodes;

namespace Harbinet.Server;

/// <summary>The files that a designer edits. They may hold comments; a key that nothing reads is taken for a slip of the pen.</summary>
public sealed class Catalogue(string folder)
{
    static readonly JsonDocumentOptions WithComments = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    readonly Dictionary<string, string> edited = [];
    readonly Dictionary<(string, Type), object> read = [];

    /// <summary>The catalogue beside the program.</summary>
    public static Catalogue Shipped() => new(Path.Combine(AppContext.BaseDirectory, "assets", "catalogue"));

    public string Folder => folder;

    /// <summary>For a feature that finds an entry wrong.</summary>
    public static ServerStartException Fault(string file, string entry, string problem) =>
        new($"The catalogue is wrong in {file}.json at \"{entry}\": {problem}.");

    /// <param name="file">The path inside the catalogue, without ".json".</param>
    public T Read<T>(string file)
    {
        if (read.TryGetValue((file, typeof(T)), out var known))
            return (T)known;
        try
        {
            var content = RecordJson.Read<T>(TextOf(file), remark =>
                throw Fault(file, remark.Path, remark.IsUnknownKey ? "there is no such key" : "the value is of the wrong kind"));
            return (T)(read[(file, typeof(T))] = content!);
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            throw new ServerStartException($"The catalogue's {file}.json can't be read: {error.Message}", error);
        }
    }

    /// <summary>The files of a folder, named as <see cref="Read{T}"/> takes them.</summary>
    public IEnumerable<string> FilesIn(string subfolder) => Directory.Exists(Path.Combine(folder, subfolder))
        ? Directory.EnumerateFiles(Path.Combine(folder, subfolder), "*.json")
            .Select(path => $"{subfolder}/{Path.GetFileNameWithoutExtension(path)}").Order(StringComparer.Ordinal)
        : [];

    /// <summary>Changes a file in memory, for the next start of a core.</summary>
    public void Edit(string file, Action<JsonNode> change)
    {
        var content = JsonNode.Parse(TextOf(file), documentOptions: WithComments)!;
        change(content);
        edited[file] = content.ToJsonString();
        read.Clear();
    }

    string TextOf(string file) => edited.GetValueOrDefault(file) ?? File.ReadAllText(Path.Combine(folder, file + ".json"));
}
