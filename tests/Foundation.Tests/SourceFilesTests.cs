using System.Runtime.CompilerServices;
using System.Text;

namespace Harbinet.Tests;

/// <summary>What <c>dotnet format</c> would change and a build doesn't see.</summary>
public sealed class SourceFilesTests
{
    static readonly string Root = Path.GetFullPath(Path.Combine(Here(), "../../.."));

    [Fact]
    public void TheFormatterIsContentWithUsingsAndLineEnds()
    {
        var files = new[] { "bench", "src", "tests", "tools" }
            .SelectMany(static folder => Directory.EnumerateFiles(Path.Combine(Root, folder), "*.cs", SearchOption.AllDirectories))
            .Select(static file => Path.GetRelativePath(Root, file))
            .Where(static file => !file.Split('/', '\\').Contains("obj")).ToArray();
        Assert.NotEmpty(files);
        var faults = files.Select(FaultOf).OfType<string>().ToArray();
        Assert.True(faults.Length == 0, $"\"dotnet format Zivazo.slnx\" mends this:\n{string.Join('\n', faults)}");
    }

    static string? FaultOf(string file)
    {
        var source = Encoding.UTF8.GetString(File.ReadAllBytes(Path.Combine(Root, file)));
        if (source.StartsWith('\uFEFF') || source.Contains('\r') || !source.EndsWith('\n'))
            return $"{file}: begins with a byte order mark, or has lines that don't end with a line feed alone.";
        var usings = source.Split('\n').TakeWhile(static line => line is "" || line.StartsWith("//") || IsUsing(line))
            .Where(IsUsing).Select(PlaceOf).ToArray();
        return usings.SequenceEqual(usings.Order(StringComparer.Ordinal)) ? null : $"{file}: the usings aren't in order.";
    }

    static bool IsUsing(string line) => line.StartsWith("using ") || line.StartsWith("global using ");

    /// <summary>Those of the system come first, static ones behind the others, and other names for something last.</summary>
    static string PlaceOf(string line)
    {
        var name = line[(line.IndexOf("using ") + "using ".Length)..].TrimEnd(';');
        var kind = name.Contains('=') ? 2 : name.StartsWith("static ") ? 1 : 0;
        name = name.Replace("static ", "");
        return $"{kind}{(name.Split('.')[0] == "System" ? 0 : 1)}{name.ToLowerInvariant().Replace('.', ' ')}";
    }

    static string Here([CallerFilePath] string path = "") => path;
}
