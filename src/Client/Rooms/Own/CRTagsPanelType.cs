namespace ChatRoom;

public enum CRTagsPanelType { Tag = 0, WhoSpeak = 1, Join = 2 }
