using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Tables;

/// <summary>The lesson can be played again and again, and pays the first time.</summary>
sealed class LessonTable : Feature
{
    protected internal override void SetUp(Setup setup)
    {
        setup.UserData("matchTutorialDone", false);
        setup.On<MatchAdmission>(admission =>
        {
            if (admission.Table.IsTutorial && admission.Player.Record<LessonPrize>().isPaid)
                admission.Win.Clear();
        });
        // It may have been paid on another device since this one began.
        setup.On<MatchPayout>(payout =>
        {
            if (payout.Table.IsTutorial && payout.Player.Record<LessonPrize>().isPaid)
                payout.Prize.Clear();
        });
        setup.On<MatchEnded>(ended =>
        {
            if (!ended.Table.IsTutorial || ended.Result.result == MatchResult.Unfinished)
                return;
            ended.Player.Record<LessonPrize>().isPaid |= ended.Prize.Count > 0;
            ended.Player.Data.Set("matchTutorialDone", true);
        });
    }

    sealed class LessonPrize
    {
        public bool isPaid;
    }
}
