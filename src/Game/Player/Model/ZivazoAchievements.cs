using Harbinet.DataModel.Implementation;

namespace Harbinet.Players;

public sealed class ZivazoAchievements : Achievements
{
    public List<ZivazoAchievement> list = [];
}
