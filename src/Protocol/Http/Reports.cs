namespace VornaSwagger;

public class ReportModel { public int reportId; }

public class ReportParamModel
{
    public int source;
    public long sourceId;
    public int type;
    public string? content;
    public int accountId, moudle, region;
    public long roomId;
    public List<int>? userList;
}

public class ReportPicParamModel { public int reportId; public string? imageUrl; public int accountId; }
