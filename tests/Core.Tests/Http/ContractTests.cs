using System.Collections;
using System.Reflection;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests.Http;

public class ContractTests
{
    /// <summary>Into what the client reads the answer of each path.</summary>
    static readonly Dictionary<string, Type> read = typeof(VornaSwaggerApi).GetMethods(BindingFlags.Static | BindingFlags.Public)
        .ToDictionary(call => (string)typeof(VornaSwaggerProtocal).GetField(call.Name)!.GetValue(null)!, call => call.ReturnType.GenericTypeArguments[0]);

    /// <summary>What the server returns for a path is the class into which the client reads it.</summary>
    [Fact]
    public void ServerAnswersWithTheClassesThatTheClientReads()
    {
        var answers =
            from type in typeof(ServerHost).Assembly.GetTypes()
            from method in type.GetMethods(BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            from mark in method.GetCustomAttributes<EndpointAttribute>()
            where read.ContainsKey(mark.Path) && read[mark.Path] != typeof(JsonNode)
            let answered = Unwrap(method.ReturnType)
            where !answered.IsAssignableTo(typeof(IResult))
            select (mark.Path, Answered: Item(answered), Read: Item(read[mark.Path]));
        Assert.All(answers, answer => Assert.True(answer.Answered == answer.Read, $"{answer.Path}: the server answers {answer.Answered}, the client reads {answer.Read}"));
    }

    static Type Unwrap(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() is var shell && (shell == typeof(Task<>) || shell == typeof(Answer<>))
            ? Unwrap(type.GenericTypeArguments[0]) : type;

    static Type Item(Type type) => type.IsAssignableTo(typeof(IEnumerable)) && type.IsGenericType ? type.GenericTypeArguments[^1] : type;
}
