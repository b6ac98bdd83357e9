using System.Reflection;
using System.Runtime.Loader;
using NUnit.Framework.Interfaces;
using NUnit.Framework.Internal;
using NUnit.Framework.Internal.Commands;

/// <summary>
/// Runs the test in its own copy of the engine and client, since both keep their state in statics. The copy holds the test
/// class too, with its [SetUp] and [TearDown]; everything else is shared with the other tests.
/// </summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Class)]
public sealed class FreshAttribute : NUnitAttribute, IWrapSetUpTearDown
{
    public TestCommand Wrap(TestCommand command) => new FreshCommand(command);

    /// <summary>Calls a static method of the tests in a further copy: the program's next start, with what the first one left on the disk.</summary>
    public static TResult Again<T, TResult>(Func<T, TResult> start, T argument)
    {
        var copy = new Copy(start.Method.Module.Assembly);
        try
        {
            var method = copy.Tests.ManifestModule.ResolveMethod(start.Method.MetadataToken)!;
            return (TResult)method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [argument], null)!;
        }
        finally
        {
            copy.Unload();
        }
    }

    private sealed class FreshCommand(TestCommand inner) : DelegatingTestCommand(inner)
    {
        public override TestResult Execute(TestExecutionContext context)
        {
            var test = (TestMethod)context.CurrentTest;
            var original = test.Method!;
            var copy = new Copy(original.MethodInfo.DeclaringType!.Assembly);
            try
            {
                var fixture = copy.Tests.GetType(original.TypeInfo.FullName)!;
                var instance = Activator.CreateInstance(fixture);
                test.Method = new MethodWrapper(fixture, (MethodInfo)copy.Tests.ManifestModule.ResolveMethod(original.MethodInfo.MetadataToken)!);
                context.TestObject = instance;
                Call<SetUpAttribute>(instance!);
                try
                {
                    return new TestMethodCommand(test).Execute(context);
                }
                finally
                {
                    Call<TearDownAttribute>(instance!);
                }
            }
            finally
            {
                test.Method = original;
                context.TestObject = null;
                copy.Unload();
            }
        }

        private static void Call<TMark>(object instance) where TMark : Attribute
        {
            foreach (var method in instance.GetType().GetMethods().Where(method => method.IsDefined(typeof(TMark), true)))
                method.Invoke(instance, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
    }

    /// <summary>Loads again what holds static state; packages, native libraries and the messages stay shared.</summary>
    private sealed class Copy : AssemblyLoadContext
    {
        private static readonly string[] Own = ["Engine", "Client", "Art", "Builder", "Game"];
        private readonly AssemblyDependencyResolver _resolver;
        private readonly string _folder;

        public Copy(Assembly tests) : base("fresh copy", isCollectible: true)
        {
            _resolver = new AssemblyDependencyResolver(tests.Location);
            _folder = Path.GetDirectoryName(tests.Location)!;
            Tests = LoadFromAssemblyPath(tests.Location);
        }

        public Assembly Tests { get; }

        protected override Assembly? Load(AssemblyName name) =>
            Own.Contains(name.Name) ? LoadFromAssemblyPath(Path.Combine(_folder, name.Name + ".dll")) : null;

        protected override nint LoadUnmanagedDll(string name) =>
            _resolver.ResolveUnmanagedDllToPath(name) is { } path ? LoadUnmanagedDllFromPath(path) : 0;
    }
}
