namespace Harbinet.Support.BugReport;

public sealed class AsanaCreateTaskResponse
{
    public AsanaCreateTaskData data = new();
}

public sealed class AsanaCreateTaskData
{
    public string gid = "";
    public string permalink_url = "";
}

public sealed class NotionCreatePageResponse
{
    public string id = "";
    public string url = "";
}
