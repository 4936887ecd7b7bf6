"""The messages and enumerators of proto/ by name: messages.LoginInfo, messages.SUCCESS_WITH_DATA."""
import functools
import subprocess
from pathlib import Path

SCHEMAS = Path(__file__).resolve().parents[2] / "proto"


@functools.cache
def _all():
    from google.protobuf import descriptor_pb2, message_factory

    schemas = sorted(path.name for path in SCHEMAS.glob("*.proto"))
    compiled = subprocess.run(["protoc", "--descriptor_set_out=/dev/stdout", *schemas], cwd=SCHEMAS, check=True,
                              capture_output=True).stdout
    files = [file for file in descriptor_pb2.FileDescriptorSet.FromString(compiled).file if file.package == "Protocol"]
    found = {name.removeprefix("Protocol."): kind for name, kind in message_factory.GetMessages(files).items()}
    return found | {value.name: value.number for file in files for enum in file.enum_type for value in enum.value}


def __getattr__(name):
    if name.startswith("_"):
        raise AttributeError(name)
    return _all()[name]


def to_dict(message):
    """Converts a message to the form in which the server's file stores it."""
    from google.protobuf import json_format

    return json_format.MessageToDict(message, preserving_proto_field_name=True)


def fill(message, fields):
    """Fills a message from a dict. Raises a ValueError that names a field which is unknown or has the wrong type."""
    from google.protobuf import json_format

    try:
        return json_format.ParseDict(fields, message)
    except json_format.ParseError as reason:
        raise ValueError(reason) from None
