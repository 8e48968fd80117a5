using Harbinet.Engine;
using Harbinet.Ui.Kit;

namespace ZivazoV2;

/// <summary>The card table over the whole window. Each deal's game loop finds its <see cref="Marshall"/>.</summary>
[Scene("Match")]
sealed class MatchScene : ScreenScene
{
    protected override Element Content() => TableView.Build().With<Marshall>();
}
