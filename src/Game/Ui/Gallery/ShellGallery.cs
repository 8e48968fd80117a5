using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Ui.Gallery;

/// <summary>The small screens that no feature opens yet.</summary>
[Scene("Gallery.Shell")]
sealed class ShellGallery : ScreenScene
{
    protected override Element Content() => parent =>
    {
        Element Opens(string name, PopupShape shape, Func<Action, Element> content) => CreamButton(name, () =>
        {
            Popup popup = null!;
            void Close() => popup.Close();
            popup = Popup.Open(parent, name + " popup", () => shape, content(Close), Close);
        }).Layout(height: 120);

        return Area(
            Backdrop("table/room"),
            Column(Theme.GroupGap,
                Opens("Terms", NoticeShape, TermsAndConditionsPopup.Build),
                Opens("Rating", NoticeShape, RatingPopup.Build),
                Opens("Info", NoticeShape, InfoUI.Build),
                Opens("Club league", new(SetClubLeague.Size), SetClubLeague.Build)).Width(620))(parent);
    };
}
