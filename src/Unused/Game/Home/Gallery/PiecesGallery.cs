using Harbinet.Players;
using Harbinet.Ui.Gallery;

namespace Harbinet.Home;

/// <summary>Small pieces that no screen shows.</summary>
[Scene("Gallery.Pieces")]
sealed class PiecesGallery : ScreenScene
{
    const string Bands = """
        uniform shader picture;
        uniform float4 _Colors[12];

        half4 main(float2 at) {
            float step = clamp(at.x, 0, 1) * 10;
            float4 color = _Colors[0];
            for (int i = 0; i < 11; i++) {
                if (step >= float(i)) { color = mix(_Colors[i], _Colors[i + 1], fract(step)); }
            }
            return half4(color) * picture.eval(at).a;
        }
        """;

    static readonly Gradient Sunset = new([new(0, Theme.Coral), new(0.5f, Theme.Sun), new(1, Theme.Teal)], [new(0, 1)]);

    protected override Element Content() => Area(
        Backdrop("table/room"),
        PaperPanel(Row(20,
            GallerySheet.Cell("A share", UserPiePercentageStatisticsUI.Build(0.64f).Size(130, 130).At(new Vector2(0.5f))).Layout(200, 220),
            GallerySheet.Cell("Twelve colours", Picture("ui/well").Size(150, 110).At(new Vector2(0.5f)).Do(static built =>
            {
                var bands = built.GetComponent<Image>()!.Material = Material.FromShader("Bands", Bands);
                built.AddComponent<SetShaderColorKeys>(keys => (keys.gradient, keys.material) = (Sunset, bands));
            })).Layout(200, 220),
            GallerySheet.Cell("Growing words", Text("Bravo!", 20, weight: FontWeight.ExtraBold).Out<TextLabel>(static label =>
                label.DOFontSize(44, 0.8).SetEase(Ease.OutBack).SetLoops(-1, LoopType.Yoyo))).Layout(200, 220),
            GallerySheet.Cell("Tap the chest", Area().Do(static built =>
            {
                var chest = ServiceLocator.NewChestsManager.GetGiftAnimated(2).Instantiate(built.Transform);
                chest.Init(chest.SetClicked);
            })).Layout(200, 220)).Inset(44)).Size(960, 320).At(new Vector2(0.5f)));
}
