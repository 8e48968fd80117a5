using System.Text.Encodings.Web;
using System.Text.Json;

namespace Harbinet.Engine;

/// <summary>
/// The settings on disk: one change a line, later lines win. A change costs one short write, and a torn last line is
/// the worst that a crash leaves. The file is written anew, whole or not at all, when it has grown far beyond its content.
/// </summary>
sealed class PreferenceFile : IDisposable
{
    const long RoomToGrow = 512 * 1024;

    static readonly JsonWriterOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly string path;
    readonly Dictionary<string, object> values;
    readonly MemoryStream line = new(), meanwhile = new();
    FileStream? stream;
    Task<long>? shrinking;
    long cleanLength;
    bool isFailing;

    /// <param name="values">Filled with what the file holds; <see cref="Rewrite"/> writes what stands here then.</param>
    public PreferenceFile(string path, Dictionary<string, object> values)
    {
        (this.path, this.values) = (path, values);
        Try(() => Directory.CreateDirectory(Path.GetDirectoryName(path)!));
        try
        {
            Read();
        }
        catch (UnauthorizedAccessException error)
        {
            // A start with "sudo", or a copy that was restored with it, has left the file to root.
            Try(() => File.Move(path, path + ".damaged", overwrite: true));
            Log.Warning($"The settings can't be read; the file is kept as {Path.GetFileName(path)}.damaged: {error.Message}");
        }

        Rewrite();
    }

    string FreshPath => path + ".new";

    /// <param name="value">Null removes the key.</param>
    public void Append(string key, object? value)
    {
        if (stream is null)
        {
            // An earlier write failed: the whole content is due.
            Rewrite();
            return;
        }

        Try(() =>
        {
            line.SetLength(0);
            WriteLine(line, key, value);
            line.WriteTo(stream);
            stream.Flush();
            ShrinkIfDue(stream.Length - cleanLength * 2);
        });
    }

    public void Rewrite() => Try(() =>
    {
        DropShrinking();
        TakeFresh(WriteFresh([.. values]));
    });

    public void Flush()
    {
        if (stream is null)
        {
            // What was in the way of an earlier write may have gone, and this may be the last try.
            isFailing = false;
            Rewrite();
            return;
        }

        Try(() =>
        {
            // The fresh file would take the place of these lines with a copy that isn't on the disk yet.
            FinishShrinking();
            stream.Flush(flushToDisk: true);
        });
    }

    public void Dispose()
    {
        DropShrinking();
        stream?.Dispose();
    }

    // Writing anew waits for the disk, so another thread does it, and the lines that come meanwhile are added at the end.
    void ShrinkIfDue(long growth)
    {
        if (shrinking is null && growth > RoomToGrow)
        {
            var content = values.ToArray();
            shrinking = Task.Run(() => WriteFresh(content));
        }
        else if (shrinking is not null)
        {
            line.WriteTo(meanwhile);
            if (shrinking.IsCompleted || growth > RoomToGrow * 2)
                FinishShrinking();
        }
    }

    void FinishShrinking()
    {
        if (shrinking is null || stream is null)
            return;
        var length = shrinking.GetAwaiter().GetResult();
        using (var file = PrivateFile.Open(FreshPath, FileMode.Append))
            meanwhile.WriteTo(file);
        DropShrinking();
        TakeFresh(length);
    }

    void DropShrinking()
    {
        // Unlike Wait, WaitAny throws nothing when the task has failed.
        if (shrinking is not null)
            Task.WaitAny(shrinking);
        shrinking = null;
        meanwhile.SetLength(0);
    }

    long WriteFresh(KeyValuePair<string, object>[] content)
    {
        using var file = PrivateFile.Open(FreshPath, FileMode.Create);
        foreach (var (key, value) in content)
            WriteLine(file, key, value);
        file.Flush(flushToDisk: true);
        return file.Length;
    }

    void TakeFresh(long length)
    {
        stream?.Dispose();
        stream = null;
        // Whoever reads on after the first wait may do so for hours, and the game would stand still at each change.
        Renaming.Patiently(() => File.Move(FreshPath, path, overwrite: true), patience: isFailing ? 0 : 0.5);
        (stream, cleanLength) = (PrivateFile.Open(path, FileMode.Append), length);
    }

    void Read()
    {
        if (!File.Exists(path))
            return;
        var lines = File.ReadAllLines(path);
        var damaged = 0;
        for (var i = 0; i < lines.Length; i++)
            if (!Take(lines[i]) && i < lines.Length - 1)
                damaged++;
        if (damaged == 0)
            return;
        // The disk may be full, and an earlier copy may be somebody else's.
        Try(() =>
        {
            File.Delete(path + ".damaged");
            File.Copy(path, path + ".damaged");
        });
        Log.Warning($"{damaged} settings in {path} can't be read; the file is kept as {Path.GetFileName(path)}.damaged.");
    }

    bool Take(string text)
    {
        try
        {
            using var json = JsonDocument.Parse(text);
            var entry = json.RootElement;
            var key = entry[0].GetString()!;
            switch (entry[1].GetString())
            {
                case "int":
                    values[key] = entry[2].GetInt32();
                    return true;
                case "float":
                    values[key] = BitConverter.Int32BitsToSingle(entry[3].GetInt32());
                    return true;
                case "text":
                    values[key] = entry[2].GetString()!;
                    return true;
                case "hidden":
                    values[key] = DBNull.Value;
                    return true;
                case "gone":
                    values.Remove(key);
                    return true;
                default:
                    return false;
            }
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException
            or FormatException or IndexOutOfRangeException or ArgumentException)
        {
            return false;
        }
    }

    static void WriteLine(Stream target, string key, object? value)
    {
        using (var json = new Utf8JsonWriter(target, Readable))
        {
            json.WriteStartArray();
            json.WriteStringValue(key);
            switch (value)
            {
                case int number:
                    json.WriteStringValue("int");
                    json.WriteNumberValue(number);
                    break;
                case float number:
                    // The text is for people, the bits for us: they also hold what JSON has no number for.
                    json.WriteStringValue("float");
                    json.WriteStringValue(number.ToString(System.Globalization.CultureInfo.InvariantCulture));
                    json.WriteNumberValue(BitConverter.SingleToInt32Bits(number));
                    break;
                case string text:
                    json.WriteStringValue("text");
                    json.WriteStringValue(text);
                    break;
                case DBNull:
                    // There is one below this file, which stays.
                    json.WriteStringValue("hidden");
                    break;
                case null:
                    json.WriteStringValue("gone");
                    break;
            }

            json.WriteEndArray();
        }

        target.Write("\n"u8);
    }

    void Try(Action write)
    {
        try
        {
            write();
            isFailing = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            stream?.Dispose();
            stream = null;
            // Every change tries again, and one line says it for all.
            if (!isFailing)
                Log.Warning($"Settings can't be written to {path} for now: {error.Message}");
            isFailing = true;
        }
    }
}
