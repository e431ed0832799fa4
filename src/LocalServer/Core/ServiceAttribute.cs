namespace Vorna.LocalServer;

/// <summary>
/// A class that the server creates once, with the services that its constructor names.
/// Classes with handlers or endpoints need no mark.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ServiceAttribute : Attribute;
