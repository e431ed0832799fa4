namespace ChatRoom;

/// <summary>What of a room is written anew.</summary>
public enum CRInfoPanelType { NAME = 0, ACC = 1 }
