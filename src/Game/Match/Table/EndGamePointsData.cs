namespace ZivazoV2;

/// <summary>One team's lines on the panel at the end of a deal.</summary>
public record struct EndGamePointsData(
    int points, int declaration, int rezivazo, int contract, int dixDeDer, int ourTeamTotalScore, int otherTeamTotalScore);
