using SkiaSharp;

namespace Harbinet.Tools.Touring;

/// <summary>A folder with the pictures of a tour, and contact sheets of them in its folder "sheets".</summary>
public sealed class Album(string folder)
{
    const int SheetWidth = 2400, SheetHeight = 1500, LongSide = 700, Gap = 10, Caption = 30;

    readonly List<string> pictures = [];

    public string Folder { get; } = Path.GetFullPath(folder);

    public void Add(string stop, GameRig rig)
    {
        pictures.Add(Path.Combine(Folder, stop + ".png"));
        rig.Shot(pictures[^1]);
    }

    public void WriteSheets()
    {
        if (pictures.Count == 0)
            return;
        var size = SKBitmap.DecodeBounds(pictures[0]);
        var scale = (float)LongSide / Math.Max(size.Width, size.Height);
        var cell = new SKSize(size.Width * scale, size.Height * scale);
        var (columns, rows) = ((int)(SheetWidth / (cell.Width + Gap)), (int)(SheetHeight / (cell.Height + Caption)));
        var sheets = Directory.CreateDirectory(Path.Combine(Folder, "sheets"));
        foreach (var (index, sheet) in pictures.Chunk(columns * rows).Index())
            WriteSheet(sheet, cell, columns, rows, Path.Combine(sheets.FullName, $"{index + 1:00}.jpg"));
    }

    static void WriteSheet(string[] sheet, SKSize cell, int columns, int rows, string path)
    {
        using var surface = SKSurface.Create(
            new SKImageInfo((int)(columns * (cell.Width + Gap)) + Gap, (int)(rows * (cell.Height + Caption)) + Gap));
        using var face = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "assets", "fonts", "OpenSans-Bold.ttf"));
        using var font = new SKFont(face, 18);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        surface.Canvas.Clear(SKColors.White);
        foreach (var (i, picture) in sheet.Index())
        {
            var place = SKRect.Create(
                new SKPoint(Gap + i % columns * (cell.Width + Gap), Gap + i / columns * (cell.Height + Caption)), cell);
            using var image = SKImage.FromEncodedData(picture);
            surface.Canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            surface.Canvas.DrawText(Path.GetFileNameWithoutExtension(picture), place.Left, place.Bottom + 20, SKTextAlign.Left, font, ink);
        }

        using var whole = surface.Snapshot();
        using var jpeg = whole.Encode(SKEncodedImageFormat.Jpeg, 90);
        File.WriteAllBytes(path, jpeg.ToArray());
    }
}
