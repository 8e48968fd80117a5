namespace Harbinet.Sorvel.Clubs;

public abstract class ClubShareSenderData;
