using Harbinet.Ads;

namespace Harbinet.Server.Videos;

/// <summary>What the designer writes in videos.json.</summary>
/// <param name="dailyCaps">The placements, and how many videos each shows a player in a day.</param>
/// <param name="tablePlacement">That of the video tables, which an "Adv_Table" offer enters too.</param>
/// <param name="videosBeforeTicketOffer">Tickets are offered to whoever has watched this many today.</param>
/// <param name="afterMatch">What follows a match while "monetization" is enabled.</param>
sealed record VideosFile(
    Clip[] clips, Dictionary<string, int> dailyCaps, string tablePlacement, int videosBeforeTicketOffer,
    AfterMatchActionData[] afterMatch, TelevisionStepEntry[] television)
{
    public const string Name = "videos";

    public static VideosFile Of(GameServer server) => server.Catalogue.Read<VideosFile>(Name);
}

/// <param name="feature">The switch without which the clip would show something that isn't there.</param>
sealed record Clip(string id, int seconds, string feature = "");

sealed record TelevisionStepEntry(int videos, string cooldown, RewardAmount[] rewards);
