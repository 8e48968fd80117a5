namespace Harbinet.Account.Gallery;

/// <summary>The system's own sign-in, driven by hand.</summary>
[Scene("Gallery.PlayGames")]
sealed class PlayGamesGallery : ScreenScene
{
    protected override Element Content() => Area(Backdrop("table/room")).With<TestGUI>();
}
