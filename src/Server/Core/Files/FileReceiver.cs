using System.Security.Cryptography;
using Microsoft.AspNetCore.WebUtilities;
using Microsoft.Net.Http.Headers;

namespace Harbinet.Server;

/// <summary>Writes a file to the disk as it arrives, never holding more than a piece of it.</summary>
static class FileReceiver
{
    const int HeadLength = 256 << 10;
    const int PieceLength = 32 << 10;

    /// <param name="pace">Of all files together.</param>
    /// <exception cref="CallFailed">It is too large, or not in the form.</exception>
    public static async Task<ArrivedFile> Receive(
        Stream body, string contentType, FilePermit permit, string path, FilePace? pace, CancellationToken cancel)
    {
        var (content, name) = permit.FormField is { } field ? await FindInForm(body, contentType, field, cancel) : (body, "");
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        using var head = new MemoryStream();
        using var file = new FileStream(path, FileMode.CreateNew, FileAccess.Write, FileShare.None, bufferSize: 0);
        var piece = new byte[PieceLength];
        var length = 0L;
        while (await Read(content, piece, cancel) is > 0 and var count)
        {
            if (pace is not null)
                await pace.Wait(count, cancel);
            if ((length += count) > permit.Largest)
                throw TooLarge(permit);
            hash.AppendData(piece, 0, count);
            file.Write(piece, 0, count);
            head.Write(piece, 0, (int)Math.Min(count, HeadLength - head.Length));
        }

        return new(permit.Id, length, hash.GetHashAndReset(), head.ToArray(), name);
    }

    public static CallFailed TooLarge(FilePermit permit) => new($"A file has at most {permit.Largest >> 20} MB here.");

    static async Task<(Stream Content, string Name)> FindInForm(Stream body, string contentType, string field, CancellationToken cancel)
    {
        if (!MediaTypeHeaderValue.TryParse(contentType, out var type)
            || HeaderUtilities.RemoveQuotes(type.Boundary).Value is not { Length: > 0 and <= 200 } boundary)
            throw new CallFailed("The request is no form.");
        var reader = new MultipartReader(boundary, body);
        try
        {
            while (await reader.ReadNextSectionAsync(cancel) is { } section)
                if (section.GetContentDispositionHeader() is { } place && HeaderUtilities.RemoveQuotes(place.Name) == field)
                    return (section.Body, HeaderUtilities.RemoveQuotes(place.FileName).Value ?? "");
        }
        catch (Exception error) when (IsMalformed(error))
        {
            throw new CallFailed("The form is malformed.");
        }

        throw new CallFailed($"The form has no file \"{field}\".");
    }

    static async Task<int> Read(Stream content, byte[] piece, CancellationToken cancel)
    {
        try
        {
            return await content.ReadAsync(piece, cancel);
        }
        catch (Exception error) when (IsMalformed(error))
        {
            throw new CallFailed("The form has no end.");
        }
    }

    /// <summary>A broken line comes as a class of its own.</summary>
    static bool IsMalformed(Exception error) => error is InvalidDataException || error.GetType() == typeof(IOException);
}

/// <summary>Keeps files from taking the disk away from everybody's commits.</summary>
sealed class FilePace
{
    const double BytesPerSecond = 32 << 20;

    /// <summary>Waits shorter than the system can keep are saved up.</summary>
    const double LeastWait = 0.02;

    readonly Lock access = new();
    readonly long start = System.Diagnostics.Stopwatch.GetTimestamp();
    double free;

    public Task Wait(int bytes, CancellationToken cancel)
    {
        double wait;
        lock (access)
        {
            var now = System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalSeconds;
            free = Math.Max(free, now) + bytes / BytesPerSecond;
            wait = free - now;
        }

        return wait < LeastWait ? Task.CompletedTask : Task.Delay(TimeSpan.FromSeconds(wait), cancel);
    }
}
