using Harbinet.Foundation;

namespace Harbinet.Sorvel.Clubs;

// The calls that hand through what the server answers.
public sealed partial class ClubsService
{
    public Task<ClubsOperationResponse> CreateClub(ClubCreationData creationData) =>
        Change(ClubsCalls.Create, new ClubCreationRequest { data = creationData });

    public Task<ClubsOperationResponse> UpdateClub(ClubUpdateData updateData, string clubId = "") =>
        Change(ClubsCalls.Update, new ClubUpdateRequest { clubId = clubId, data = updateData });

    public Task<ClubsOperationResponse> SetDailyMessage(string message, string clubId = "")
    {
        var change = new ClubUpdateData();
        change.SetDailyMessage(message);
        return UpdateClub(change, clubId);
    }

    public Task<ClubsOperationResponse> ChangeOwner(string newOwnerId, string clubId = "") =>
        Change(ClubsCalls.ChangeOwner, new ClubChangeOwnerRequest(clubId, newOwnerId));

    public Task<ClubsOperationResponse> JoinRequest(string clubId, int skill = 0) =>
        Change(ClubsCalls.JoinRequest, new ClubJoinRequest(clubId, skill));

    public Task<ClubsOperationResponse> JoinResponse(string userId, bool accepted, string clubId = "") =>
        Change(ClubsCalls.JoinResponse, new ClubJoinResponseRequest(clubId, userId, accepted));

    public Task<ClubsOperationResponse> Leave(string clubId = "") => Change(ClubsCalls.Leave, new ClubLeaveRequest(clubId));

    public Task<ClubsOperationResponse> Kick(string userId, string clubId = "") =>
        Change(ClubsCalls.Kick, new ClubKickRequest(clubId, userId));

    public Task<ClubsOperationResponse> Ban(string userId, string clubId = "") =>
        Change(ClubsCalls.Ban, new ClubBanRequest(clubId, userId));

    public Task<ClubsOperationResponse> UnBan(string userId, string clubId = "") =>
        Change(ClubsCalls.UnBan, new ClubUnBanRequest(clubId, userId));

    public Task<ClubsOperationResponse> Promote(string userId, string clubId = "") =>
        Change(ClubsCalls.Promote, new ClubPromoteRequest(clubId, userId));

    public Task<ClubsOperationResponse> Demote(string userId, string clubId = "") =>
        Change(ClubsCalls.Demote, new ClubDemoteRequest(clubId, userId));

    public Task<ClubsOperationResponse> ChangeRole(string userId, string newRoleId, string clubId = "") =>
        Change(ClubsCalls.ChangeRole, new ClubChangeRoleRequest(clubId, userId, newRoleId));

    public async Task<List<UserJoinRequestData>> GetUserJoinRequestPending(string userId, int limit = 0) =>
        (await Ask<ClubGetUserJoinRequestPendingRequest, ClubsGetUserJoinRequestPendingResponse>(
            ClubsCalls.GetUserRequests, new(userId, limit))).requests;

    public Task<ClubsOperationResponse> RemoveAllUserJoinRequestPending(string userId) =>
        Ask<ClubRemoveAllUserJoinRequestPendingRequest, ClubsOperationResponse>(ClubsCalls.RemoveAllUserRequests, new(userId));

    public Task<ClubsOperationResponse> RemoveUserJoinRequestPending(string userId, string[] clubIds) =>
        Ask<ClubRemoveUserJoinRequestPendingRequest, ClubsOperationResponse>(ClubsCalls.RemoveUserRequests, new(userId, clubIds));

    public async Task<List<ClubJoinRequestData>> GetClubJoinRequestPending(string clubId, int limit = 0) =>
        (await Ask<ClubGetClubJoinRequestPendingRequest, ClubsGetClubJoinRequestPendingResponse>(
            ClubsCalls.GetClubRequests, new(clubId, limit))).requests;

    public Task<ClubsOperationResponse> RemoveAllClubJoinRequestPending(string clubId) =>
        Ask<ClubRemoveAllClubJoinRequestPendingRequest, ClubsOperationResponse>(ClubsCalls.RemoveAllClubRequests, new(clubId));

    public Task<ClubsOperationResponse> RemoveClubJoinRequestPending(string clubId, string[] userIds) =>
        Ask<ClubRemoveClubJoinRequestPendingRequest, ClubsOperationResponse>(ClubsCalls.RemoveClubRequests, new(clubId, userIds));

    public async Task<ClubSearchResult> Search(string key, string? cursor = null) =>
        (await Ask<ClubSearchRequest, ClubsSearchResponse>(ClubsCalls.Search, new(key, cursor))).result;

    public async Task<List<ClubData>> GetSuggested(int skill = 0) =>
        (await Ask<ClubGetSuggestedRequest, ClubsGetSuggeestedResponse>(ClubsCalls.GetSuggested, new(skill))).clubs;

    public Task<ClubsOperationResponse> ShareClub(string friendId, ClubShareCustomData? customData = null) =>
        Change(ClubsCalls.Share, new ClubShareRequest(friendId, customData is null ? null : RecordJson.Write(customData)));

    public Task<ClubsOperationResponse> AcceptClubShare(string clubId, int skill = 0) =>
        Change(ClubsCalls.AcceptShare, new ClubShareAcceptRequest(clubId, skill));

    public Task<List<ClubShareInfo>> GetSharesReceived(string userId) => Shares(ClubsCalls.GetSharesReceived, userId);

    public Task<List<ClubShareInfo>> GetSharesSent(string userId) => Shares(ClubsCalls.GetSharesSent, userId);

    async Task<List<ClubShareInfo>> Shares(string call, string userId) =>
        (await Ask<ClubGetSharesInfoRequest, ClubsShareInfoResponse>(call, new(userId))).shares;

    Task<TAnswer> Ask<TRequest, TAnswer>(string call, TRequest request) => _client.RpcAsync<TRequest, TAnswer>(call, request);

    /// <summary>Keeps the club of a completed answer.</summary>
    async Task<ClubsOperationResponse> Change<T>(string call, T request)
    {
        var answer = await Ask<T, ClubsOperationResponse>(call, request);
        if (answer.OperationCompleted)
            SaveClub(answer.Club);
        return answer;
    }
}
