using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Harbinet.Support.BugReport;

namespace Harbinet.Server.Support;

/// <summary>Makes one readable text of what the two services are sent.</summary>
static partial class BugText
{
    /// <exception cref="CallFailed">The body hasn't the shape of a request to the service.</exception>
    public static (string Title, string Details) OfTask(JsonNode body) => Guard(() =>
    {
        var data = body["data"]!;
        if (!data["projects"]!.AsArray().Any(static project => (string)project! is AsanaParams.Project or AsanaParams.FilesProject))
            throw new CallFailed("There is no such project.");
        var fields = data["custom_fields"]?.AsObject()
            .Select(static field => AsanaParams.Describe(field.Key, (string)field.Value!)).OfType<string>() ?? [];
        var notes = WebUtility.HtmlDecode(Tag.Replace((string)data["html_notes"]!, Link));
        return ((string)data["name"]!, $"{string.Join("  ", fields)}\n\n{notes.Trim()}");
    });

    /// <inheritdoc cref="OfTask"/>
    public static (string Title, string Details) OfPage(JsonNode body) => Guard(() =>
    {
        if ((string)body["parent"]!["database_id"]! != AsanaParams.NotesDatabase)
            throw new CallFailed("There is no such database.");
        var properties = body["properties"]!.AsObject();
        var fields = properties.Where(static field => field.Key != "Name").Select(static field => $"{field.Key}: {ValueOf(field.Value!)}");
        var blocks = body["children"]!.AsArray().Select(static block => ValueOf(block![(string?)block["type"] ?? ""]!));
        return (ValueOf(properties["Name"]!), string.Join('\n', [.. fields, "", .. blocks]));
    });

    /// <summary>The time that the report is about, from its link to the log.</summary>
    public static (DateTime From, DateTime To)? WindowOf(string details) =>
        Window.Match(details) is { Success: true } match && DateTimeOffset.TryParse(match.Groups[1].Value, out var from)
        && DateTimeOffset.TryParse(match.Groups[2].Value, out var to)
            ? (from.UtcDateTime, to.UtcDateTime) : null;

    public static JsonNode Parse(string text) => Guard(() => JsonNode.Parse(text)!);

    /// <summary>What is malformed now would be so the next time, too.</summary>
    public static T Guard<T>(Func<T> read)
    {
        try
        {
            return read();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException
            or NullReferenceException or ArgumentException or FormatException)
        {
            throw new CallFailed("The request is malformed.");
        }
    }

    [GeneratedRegex("<a href='([^']*)'>|<[^>]*>")]
    private static partial Regex Tag { get; }

    [GeneratedRegex("from:%27([^%]+)%27,to:%27([^%]+)%27")]
    private static partial Regex Window { get; }

    static string Link(Match tag) => tag.Groups[1].Success ? tag.Groups[1].Value + " " : "";

    static string ValueOf(JsonNode value)
    {
        if (value["select"] is { } choice)
            return (string)choice["name"]!;
        if (value["files"] is JsonArray files)
            return (string)files[0]!["external"]!["url"]!;
        var texts = (value["rich_text"] ?? value["title"])!.AsArray();
        return string.Concat(texts.Select(static text => (string)text!["text"]!["content"]!));
    }
}
