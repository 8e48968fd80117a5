/*
 * Turns match arguments into a match code and query, and back.
 */
namespace Harbinet.Multiplayer;

public interface IMatchArgsConverter
{
    (string MatchCode, IMatchmakerQuery Query) Convert(MatchArgs matchArgs);
    MatchArgs Revert(string matchCode);
}
