using Harbinet.Tools;
using Harbinet.Tools.Touring;

namespace Harbinet.Tests;

/// <summary>Pieces of the war that no screen has.</summary>
sealed class WarPieces : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        you.Open("Gallery.ClubWarParts").Tap("more").Tap("more").See("older-parts");
        you.Tap("festival lesson").See("festival-goals", after: 2).Tap("continue").See("festival-prize", after: 2)
            .Tap("continue").See("festival-attack", after: 2).Tap("continue").Wait(2);
    }
}
