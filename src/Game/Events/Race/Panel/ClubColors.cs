using Harbinet.Club;
using Harbinet.Foundation;

namespace Harbinet.Events;

/// <summary>What a club's horse wears: the colour that fills most of its crest.</summary>
static class ClubColors
{
    /// <summary>In the order of the crests' grounds.</summary>
    static readonly Color[] Grounds =
    [
        .. from color in (string[])
            ["1F8A92", "E4573D", "D63A48", "1E9459", "2C63C8", "22ABA4", "3A55A8", "E07A1C", "7A45C0", "3892DE", "27A563", "C8397E"]
        select Color.Hex(color),
    ];

    public static Color Of(ClubLogoData? logo) => Grounds.Nearest(logo?.background ?? 0);
}
