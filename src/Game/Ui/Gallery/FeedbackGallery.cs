using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Ui.Gallery;

/// <summary>Messages, waiting and progress.</summary>
[Scene("Gallery.Feedback")]
sealed class FeedbackGallery : ScreenScene
{
    protected override Element Content() => Area(
        Picture("table/room-portrait").Fill(),
        Column(Theme.GroupGap,
            Row(Theme.ButtonGap, Toast(ToastType.Info, "Your friend Milo is at the table"), Toast(ToastType.Error, "The table was closed. Your entry has been paid back to you."), Toast(ToastType.Prize, "You won 86 gems")),
            Row(Theme.ButtonGap, Toast(ToastType.Wait, "The next chest opens in two hours"), Toast(ToastType.Gift, "A gift from Ines"), Toast(ToastType.Key, "You found a key")),
            TealButton("Load", () => BlackOverlayLoadingComponent.ShowUntil(() => false, 3, "RequestError", "")).Layout(300, 104)
        ).Fill(40, 40, 40, 220));

    static Element Toast(ToastType type, string text) =>
        CreamButton(type.ToString(), () => ToastManager.Show(text, type, 2.5f)).Layout(300, 104);
}
