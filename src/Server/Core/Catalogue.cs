using System.Text.Json;
using System.Text.Json.Nodes;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Server;

/// <summary>The files that a designer edits. They may hold comments; a key that nothing reads is taken for a slip of the pen.</summary>
public sealed class Catalogue(string folder)
{
    internal const string StoreFile = "store";

    static readonly JsonDocumentOptions WithComments = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    readonly Dictionary<string, string> edited = [];
    readonly Dictionary<(string File, Type), object> read = [];
    readonly List<(string File, string Path, BaseAmount Amount)> amounts = [];

    /// <summary>The catalogue beside the program.</summary>
    public static Catalogue Shipped() => new(Path.Combine(AppContext.BaseDirectory, "assets", "catalogue"));

    public string Folder => folder;

    /// <summary>For a feature that finds an entry wrong.</summary>
    public static ServerStartException Fault(string file, string entry, string problem) =>
        new($"The catalogue is wrong in {file}.json at \"{entry}\": {problem}.");

    /// <summary>Every reward and cost in it is checked when the features are set up.</summary>
    /// <param name="file">The path inside the catalogue, without ".json".</param>
    public T Read<T>(string file)
    {
        if (read.TryGetValue((file, typeof(T)), out var known))
            return (T)known;
        try
        {
            var content = RecordJson.Read<T>(TextOf(file),
                remark => throw Fault(file, remark.Path, remark.IsUnknownKey ? "there is no such key" : "the value is of the wrong kind"),
                seen: (record, path) =>
                {
                    if (record is BaseAmount amount and not { id: "", amount: 0 })
                        amounts.Add((file, path(), amount));
                });
            return (T)(read[(file, typeof(T))] = content!);
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            throw new ServerStartException($"The catalogue's {file}.json can't be read: {error.Message}", error);
        }
    }

    /// <summary>The files of a folder, named as <see cref="Read{T}"/> takes them.</summary>
    public IEnumerable<string> FilesIn(string subfolder) => Directory.Exists(Path.Combine(folder, subfolder))
        ? Foundation.DataFiles.In(Path.Combine(folder, subfolder), "*.json")
            .Select(path => (subfolder == "" ? "" : subfolder + "/") + Path.GetFileNameWithoutExtension(path)).Order(StringComparer.Ordinal)
        : [];

    /// <summary>The pictures of a folder: their names, with their paths. No name that a visitor gives becomes a path.</summary>
    public Dictionary<string, string> PicturesIn(string subfolder) => Directory.Exists(Path.Combine(folder, subfolder))
        ? Foundation.DataFiles.In(Path.Combine(folder, subfolder), "*").ToDictionary(static path => Path.GetFileName(path))
        : [];

    /// <summary>Changes a file in memory, or adds one, for the next start of a core.</summary>
    public void Edit(string file, Action<JsonNode> change)
    {
        var isNew = !edited.ContainsKey(file) && !File.Exists(Path.Combine(folder, file + ".json"));
        var content = JsonNode.Parse(isNew ? "{}" : TextOf(file), documentOptions: WithComments)!;
        change(content);
        edited[file] = content.ToJsonString();
        read.Clear();
        amounts.Clear();
    }

    /// <summary>
    /// A blank among a prize's lots has neither id nor amount. The store may also sell what belongs to a feature that this server lacks,
    /// or costs real money. A currency can only be a slip.
    /// </summary>
    internal void CheckAmounts(Goods goods)
    {
        foreach (var (file, path, amount) in amounts)
            if (!(amount is PaymentAmount ? goods.IsCost(amount.id) : goods.IsReward(amount.id))
                && (file != StoreFile || amount.IsCurrency()))
                throw Fault(file, path, $"there is no {(amount is PaymentAmount ? "cost" : "reward")} \"{amount.id}\"");
    }

    /// <summary>What is first read in a call would be checked only when a player makes it.</summary>
    internal void CheckAllIsRead()
    {
        var known = read.Keys.Select(static entry => entry.File).ToHashSet();
        var folders = Directory.EnumerateDirectories(folder).Select(Path.GetFileName).Prepend("");
        if (folders.SelectMany(FilesIn!).Concat(edited.Keys).FirstOrDefault(file => !known.Contains(file)) is { } unread)
            throw new ServerStartException(
                $"Nothing reads the catalogue's {unread}.json at the start, so its mistakes would show only to players: "
                + "read it in a feature's SetUp, or take it away.");
    }

    string TextOf(string file) => edited.GetValueOrDefault(file) ?? File.ReadAllText(Path.Combine(folder, file + ".json"));
}
