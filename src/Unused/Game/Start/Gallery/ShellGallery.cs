namespace Harbinet.App.Gallery;

/// <summary>The small screens that no feature opens.</summary>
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
                Opens("Club league", new(SetClubLeague.Size), SetClubLeague.Build),
                CreamButton("Event info", OpenEventInfo).Layout(height: 120)).Width(620))(parent);
    };

    static void OpenEventInfo() =>
        ServiceLocator.NavigationSystem.EnqueueNavigation("Gallery.EventInfoPopup", new GameTableCombinationDataContext
        {
            Table = ServiceLocator.GameTableCollection.Tables.FirstOrDefault(static table => table.Graphics().TableHeader is not null),
        });
}

[Scene("Gallery.EventInfoPopup")]
sealed class EventInfoGallery : PopupScene<EventInfoGallery.HayInfo>
{
    protected override PopupShape? Shape => HayInfo.Shape;

    protected override Element Content(HayInfo popup) => popup.Build("Hay for the race", "icons/hay").Do(_ => popup.amountText.Text = "+3");

    internal sealed class HayInfo : BaseSpecialEventInfoPopupController<BaseSpecialEvent>
    {
        protected override long GetOwnedAmount() => 1240;

        protected override DateTime GetEventEndDate() => ServiceLocator.NowProvider.UtcNow.AddHours(54.5);
    }
}
