"""Registers a function that takes a message and returns one:

    @operation("fetchMail", "CommonRequest", "ResponseMail")
    def fetch_mail(request, response):
        response.Mails.add(Id=1)
        return messages.SUCCESS_WITH_DATA      # without a return statement, the code is OK

Only one operation runs at a time. Its changes to the world are saved, unless it fails or returns an error code."""
import threading

import messages
import world
from answers import answer

_serving = threading.local()


class Refused(Exception):
    pass


def _refuses(code):
    """True for error codes. Changes are then discarded, because the game doesn't know of them."""
    return code not in (None, messages.OK, messages.SUCCESS_NO_DATA, messages.SUCCESS_WITH_DATA, messages.NO_NEW_DATA,
                        messages.FORCE_SERVER_DATA)


def requested_code():
    """Returns the code that the fault "code" requests for this answer, or None."""
    return _serving.code


def _put_code(response, code):
    """Sets the return code. Some messages contain it twice."""
    if _serving.bare and code == messages.OK:
        return
    for field in response.DESCRIPTOR.fields:
        if field.name == "ReturnCode":
            response.ReturnCode = code
        elif field.message_type and field.message_type.name == "ResponseHeader":
            getattr(response, field.name).SetInParent()
            getattr(response, field.name).ReturnCode = code


def operation(path, question, reply):
    def add(function):
        @answer(path)
        def serve(request):
            from google.protobuf.message import DecodeError

            _serving.code = int(request.faults["code"]) if "code" in request.faults else None
            _serving.bare = "bare" in request.faults
            response = getattr(messages, reply)()
            try:
                message = getattr(messages, question).FromString(request.body)
                with world.changing():
                    code = function(message, response) or messages.OK
                    if _refuses(_serving.code):
                        raise Refused
            except Refused:
                pass
            except DecodeError:
                code = messages.UNMARSHAL_ERR
            _put_code(response, code if _serving.code is None else _serving.code)
            return response.SerializeToString()

        return function

    return add
