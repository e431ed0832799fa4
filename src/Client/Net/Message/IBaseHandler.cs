namespace Net.Message.Handle;

/// <summary>An object whose marked methods take server messages. It is found by itself and registered at start.</summary>
public interface IBaseHandler;
