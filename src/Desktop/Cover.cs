using Harbinet.Engine;
using SkiaSharp;

namespace Harbinet.Desktop;

/// <summary>
/// What the window shows while the game starts. The first use of the SVG reader takes as long as all the rest, so the
/// pixels are kept in the profile, and a window of the same size shows them the moment it opens.
/// </summary>
/// <param name="build">Makes the picture's objects.</param>
sealed class Cover(string profileFolder, Action build)
{
    /// <summary>Named after the code that builds it, since other code may build another.</summary>
    readonly string path = Path.Combine(profileFolder, $"cover-{build.Method.Module.ModuleVersionId}.jpg");

    public void ShowIn(GameWindow window)
    {
        // A file that is damaged decodes to nothing, and is replaced.
        using var kept = File.Exists(path) ? SKImage.FromEncodedData(path) : null;
        var fits = (kept?.Width, kept?.Height) == (Screen.Width, Screen.Height);
        if (fits)
            window.Paint(canvas => canvas.DrawImage(kept, 0, 0, SKSamplingOptions.Default));
        else
            Draw(window);
        Log.Info("The first picture is shown.");
        if (!fits)
            Keep();
    }

    void Draw(GameWindow window)
    {
        build();
        World.Step(0);
        window.Draw();
        World.EndFrame();
    }

    void Keep()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        FrameRenderer.Draw(surface.Canvas, Screen.Width, Screen.Height);
        var picture = surface.Snapshot();
        Task.Run(() =>
        {
            try
            {
                using (picture)
                using (var jpeg = picture.Encode(SKEncodedImageFormat.Jpeg, 95))
                {
                    foreach (var former in Directory.GetFiles(profileFolder, "cover*.jpg"))
                        File.Delete(former);
                    PrivateFile.Write(path, jpeg.AsSpan());
                }
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"The first picture can't be kept for the next start: {error.Message}");
            }
        });
    }
}
