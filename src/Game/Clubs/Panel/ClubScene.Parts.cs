using Harbinet.Social;

namespace Harbinet.Club;

// What stands on the plate below the club's name, and the pages of the paper.
sealed partial class ClubScene
{
    const float HeadHeight = 180, WideHeadHeight = 340;
    const float ChestHeight = 244, NoteHeight = 112, PartGap = 18;

    /// <param name="place">0: the plate; 1: the daily message; 2: the paper.</param>
    internal static void Place(RectTransform part, int place, bool isWide, bool hasClub)
    {
        var (plate, note) = (HeadHeight + ChestHeight, ClubDailyMessageContainer.IsShown ? NoteHeight + PartGap : 0);
        part.SceneObject.Adjust(there => place switch
        {
            0 => isWide ? there.LeftColumn(PlateWidth).Do(built => built.RectTransform!.OffsetMin = new(0, note)) : there.Top(plate),
            1 => isWide
                ? there.LeftColumn(PlateWidth).Do(static built =>
                {
                    built.RectTransform!.AnchorMax = new(0, 0);
                    built.RectTransform.OffsetMax = new(PlateWidth, NoteHeight);
                })
                : there.Top(NoteHeight, plate + PartGap),
            _ => !hasClub ? there.Fill() : isWide ? there.Fill(left: PlateWidth + Gap) : there.Fill(top: plate + note + PartGap),
        });
    }

    static Element Chest() => ClubChestPlate.Build();

    static Element Note() => ClubDailyMessageContainer.Build();

    /// <summary>What members see on the first page.</summary>
    static Element Chat() => ClubChatPage.Build();

    static Element Notifications() => NotificationsTabController.Build(NotificationsTabController.NotificationTabType.Club);
}
