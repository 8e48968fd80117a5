using Harbinet.Engine;
using Harbinet.Players;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Club;

// What stands on the plate below the club's name, and the pages of the paper.
sealed partial class ClubScene
{
    const float HeadHeight = 200, WideHeadHeight = 340;

    /// <summary>The room for the chest upright, and for the daily message in both shapes. Without them the paper takes it.</summary>
    const float ChestHeight = 0, NoteHeight = 0;

    /// <param name="place">0: the plate; 1: the daily message; 2: the paper.</param>
    internal static void Place(RectTransform part, int place, bool isWide, bool hasClub)
    {
        var (plate, note) = (HeadHeight + ChestHeight, NoteHeight > 0 ? NoteHeight + 16 : 0);
        Element there = _ => part.SceneObject;
        (place switch
        {
            0 => isWide ? there.LeftColumn(PlateWidth).Do(static built => built.RectTransform!.OffsetMin = new(0, NoteHeight)) : there.Top(plate),
            1 => isWide ? there.LeftColumn(PlateWidth).Do(static built => built.RectTransform!.AnchorMax = new(0, 0)).Do(static built => built.RectTransform!.OffsetMax = new(PlateWidth, NoteHeight)) : there.Top(NoteHeight, plate + 16),
            _ => !hasClub ? there.Fill() : isWide ? there.Fill(left: PlateWidth + Gap) : there.Fill(top: plate + note + 24),
        })(part.Parent!);
    }

    static Element Chest() => Area();

    static Element Note() => Area();

    /// <summary>What members see on the first page.</summary>
    static Element Chat() => Area();

    static Element Notifications() => Area();
}
