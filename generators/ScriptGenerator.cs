using System.Collections.Generic;
using System.Collections.Immutable;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>
/// Writes the functions through which Lua reaches the classes marked [Scripted] and the types named by [assembly: ScriptedType].
/// The marks are explained at their definition; the shape of a wrapper stands in <see cref="ScriptWriter"/>.
/// </summary>
[Generator]
public sealed class ScriptGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var marked = context.SyntaxProvider.ForAttributeWithMetadataName(
            "Engine.ScriptedAttribute",
            (_, _) => true,
            (found, _) => ScriptWriter.Write((INamedTypeSymbol)found.TargetSymbol));

        var named = context.CompilationProvider.SelectMany((compilation, _) => compilation.Assembly.GetAttributes()
            .Where(attribute => attribute.AttributeClass?.Name == "ScriptedTypeAttribute")
            .Select(attribute => ScriptWriter.Write((INamedTypeSymbol)attribute.ConstructorArguments[0].Value!))
            .ToImmutableArray());

        context.RegisterSourceOutput(marked, static (output, written) => output.AddSource(written.File, written.Text));
        context.RegisterSourceOutput(named, static (output, written) => output.AddSource(written.File, written.Text));
        context.RegisterSourceOutput(marked.Collect().Combine(named.Collect()), static (output, all) =>
        {
            var classes = all.Left.Concat(all.Right).Select(written => written.ClassName).Distinct().OrderBy(name => name, System.StringComparer.Ordinal).ToArray();
            if (classes.Length > 0)
                output.AddSource("ScriptClasses.g.cs", ScriptWriter.Registration(classes));
        });
    }
}
